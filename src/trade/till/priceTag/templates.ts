import { pickFrom } from '#/components/picker/pickFrom';
import type { ReportFormatParam } from '#/trade/till/priceTag/priceTagRequestService';

/** What a request is printed with: the chosen template while the back office has it, else the usual one. */
export const priceTagTemplate = (
  chosen: ReportFormatParam | undefined,
  offered: readonly ReportFormatParam[],
): ReportFormatParam | undefined =>
  offered.find(({ report_id }) => String(report_id) === String(chosen?.report_id)) ??
  offered.find(({ report_default }) => report_default) ??
  chosen;

/** The chosen template in a list, which is empty where the user has taken the choice back. */
export const pickTemplate = async (chosen?: ReportFormatParam): Promise<ReportFormatParam[] | undefined> =>
  (
    await pickFrom<[ReportFormatParam[]]>('retail/pos-price-tag/templates', {
      value: chosen ? [chosen] : [],
      multiple: false,
    })
  )?.[0];
