import { useState } from 'react';
import { during } from '#/components/overlay/during';
import { Modal } from '#/components/overlay/Modal';
import { isGpPrint1524, speaksTSC } from '#/devices/labels/label';
import {
  basePriceTagPrint,
  getTemplateFields,
  getTemplateFieldsFromBase,
  getTemplateFromBase,
  type PriceTagCopies,
  reportFormatParamRead,
} from '#/devices/labels/priceTagTemplateApi';
import type { LabelItem, PriceTagField, StandardPriceTagTemplate } from '#/devices/labels/priceTagTemplateEngine';
import { sendLabels } from '#/devices/labels/sendLabels';
import { leadToSetting } from '#/devices/printing/leadToSetting';
import { messageOf } from '#/services/http/reply';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Goods prepared for printing, with the number of their labels. */
export type PreparedItem = LabelItem & { itemNum?: number; itemGradeNum?: number; printNums: number };

/** The template and the data of labels. */
interface Material {
  template: StandardPriceTagTemplate | null;
  items?: PreparedItem[] | null;
  fields: PriceTagField[];
}

type PrintOutcome = { success: true } | { success: false; error: unknown };

/** Returns the first reason why no label can be printed now. */
export function labelObstacle(reportId: string | undefined): string | undefined {
  const { enableLabelPrinter, printer } = getSession().preferences;
  if (!enableLabelPrinter) return $t({ defaultMessage: '未启用标签打印机' });
  if (!printer?.id) return $t({ defaultMessage: '请前往设置选择打印机' });
  return reportId ? undefined : $t({ defaultMessage: '请先选择打印模版' });
}

/** A layout that was deleted since, or goods without data, have an empty text. */
const parsed = <Found>(text: string | undefined): Found | null => JSON.parse(text || 'null');

/** Returns the labels of all items, one program after the other, in the language of the printer. */
async function render({ template, items, fields }: Material): Promise<string[]> {
  if (!template) throw new Error($t({ defaultMessage: '模版数据异常，请检查打印模版后重试' }));
  if (!items?.length) throw new Error($t({ defaultMessage: '打印商品数据异常' }));
  // Loaded separately, as the engine for expressions is large and only needed for labels.
  const { getNameKeyMap, getStdCPCL, getStdTSC } = await import('#/devices/labels/priceTagTemplateEngine');
  const { printer, flipPrint: flip } = getSession().preferences;
  const names = getNameKeyMap(fields);
  const options = { flip, isGpPrint1524: isGpPrint1524(printer.name) };
  const write = speaksTSC(printer.name) ? getStdTSC : getStdCPCL;
  return items.map((item) => write(template, item, item.printNums, options, names));
}

/** Prints the labels of all items in one job. */
export async function printLabels(material: Material): Promise<void> {
  const labels = await render(material);
  await sendLabels(getSession().preferences.printer.id, labels);
}

const complain = (text: string) => Modal.error(text);

/** Prints labels of the standard form. `gather` returns the template and the data. */
function useLabelPrinter<Request extends { reportId?: string }>(gather: (request: Request) => Promise<Material>) {
  const [loading, setLoading] = useState(false);
  const [error, setError] = useState<string>();

  const print = async (request: Request): Promise<PrintOutcome> => {
    const text = labelObstacle(request.reportId);
    if (text) {
      void leadToSetting(text, 'homepage/printer-setting');
      return { success: false, error: new Error(text) };
    }
    setLoading(true);
    setError(undefined);
    try {
      await during($t({ defaultMessage: '标准格式打印中' }), gather(request).then(printLabels));
      return { success: true };
    } catch (failure) {
      const message = messageOf(failure) || $t({ defaultMessage: '打印失败，请检查蓝牙连接或模版后重试' });
      setError(message);
      complain(message);
      return { success: false, error: failure };
    } finally {
      setLoading(false);
    }
  };
  return { print, loading, error };
}

/** Returns each product and grade once, even if it was requested several times. */
function withoutDuplicates(items: PreparedItem[]): PreparedItem[] {
  const first = new Map<string, PreparedItem>();
  for (const item of items) {
    const key = `${item.itemNum}|${item.itemGradeNum ?? ''}`;
    if (!first.has(key)) first.set(key, item);
  }
  return [...first.values()];
}

interface PriceTagJob {
  /** The branch whose prices are printed. */
  branchNum: number;
  reportId?: string;
  items: PriceTagCopies[];
}

/** Returns the price tags that the back office has prepared. Unknown goods are missing. */
export async function prepareTags({ branchNum, reportId, items }: PriceTagJob): Promise<Material> {
  const ossKey = await basePriceTagPrint({ branch_num: branchNum, price_tags: items });
  const found = await getTemplateFromBase({ reportId: reportId!, ossKey, type: 'APP价签打印' });
  const prepared = parsed<PreparedItem[]>(found?.item_json);
  return {
    template: parsed(found?.report_json),
    items: prepared && withoutDuplicates(prepared),
    fields: await getTemplateFieldsFromBase(),
  };
}

/** Prints price tags with data from the back office. @public */
export const useStandardPrinter = () => useLabelPrinter(prepareTags);

interface RetailJob {
  reportId?: string;
  itemsJson?: PreparedItem[];
  /** The kind of the template, for the list of fields. */
  type: string;
  report_type: string;
}

/** Prints price tags with data from the screen. */
export const useStandardRetailPrinter = () =>
  useLabelPrinter<RetailJob>(async ({ reportId, itemsJson, type, report_type }) => {
    const found = await reportFormatParamRead({ report_id: reportId!, report_type });
    return {
      template: parsed(found?.report_json),
      items: itemsJson,
      fields: await getTemplateFields({ type, reportId: reportId! }),
    };
  });
