import { type LegacyTemplate, legacyLabels } from '#/devices/labels/legacyPriceTag';
import { sendLabels } from '#/devices/labels/sendLabels';
import { getSession } from '#/services/session/session';
import { barcodeOf, type LabelForm, labelRecord } from '#/trade/till/discountLabel/discountLabel';
import { readLabelTemplate } from '#/trade/till/discountLabel/labelTemplate';
import { type ScaleBarcodeSettings, scaleSettingsIn } from '#/trade/till/discountLabel/scaleBarcode';
import { posSaleParamRead, webLogSave } from '#/trade/till/retailBusinessService';

/** The data that all labels share. */
export interface LabelSetup {
  settings: ScaleBarcodeSettings;
  template: LegacyTemplate;
}

export async function readLabelSetup(): Promise<LabelSetup> {
  const [record, template] = await Promise.all([posSaleParamRead(), readLabelTemplate()]);
  return { settings: scaleSettingsIn(record), template };
}

/** Prints the labels of one product and logs their barcode in the back office. */
export async function printDiscountLabel(form: LabelForm, { settings, template }: LabelSetup): Promise<void> {
  const { preferences, user } = getSession();
  const { printer, flipPrint: flip } = preferences;
  const barcode = barcodeOf(form, settings);
  const record = labelRecord(form, barcode, settings, user.branchName);
  const copies = form.mode === 'PRICE' ? 1 : form.printNums;
  const labels = legacyLabels(printer.name, template, record, copies, { flip });
  await sendLabels(printer.id, [labels]);
  // The label is printed already, so a failure of the log is ignored.
  const action = '特惠折扣标签';
  webLogSave({ action, module: action, memo: `打印特惠折扣标签[${barcode}]` }).catch(console.warn);
}
