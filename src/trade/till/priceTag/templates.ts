import { pickFrom } from '#/components/picker/pickFrom';
import type { ReportFormatParam } from '#/trade/till/priceTag/priceTagRequestService';

/** Returns the chosen template if the back office still has it, or else the default one. */
export const priceTagTemplate = (
  chosen: ReportFormatParam | undefined,
  offered: readonly ReportFormatParam[],
): ReportFormatParam | undefined =>
  offered.find(({ report_id }) => String(report_id) === String(chosen?.report_id)) ??
  offered.find(({ report_default }) => report_default) ??
  chosen;

/** Returns the chosen template in a list, which is empty when the user has cleared the choice. */
export const pickTemplate = async (chosen?: ReportFormatParam): Promise<ReportFormatParam[] | undefined> =>
  (
    await pickFrom<[ReportFormatParam[]]>('retail/pos-price-tag/templates', {
      value: chosen ? [chosen] : [],
      multiple: false,
    })
  )?.[0];
