import { backOffice } from '#/services/http/calls';
import { $t } from '#/services/text/intl';
import { count } from '#/trade/report/measures';
import type { ReportColumn } from '#/trade/report/report';
import type { ReportQuery, ReportRecord } from '#/trade/report/reportService';

const usage = backOffice('/vireon-retail/quorix.retail.business.posai.useinfo.', 'result');

/** The recognitions of a till's scale. Rates are fractions. */
type Recognised = { allc?: number; top1_ratio?: number; top6_ratio?: number };

interface TerminalUsage extends Recognised {
  pos_ai_serial_num: string;
  pos_machine?: { pos_machine_name?: string };
}
export interface RecognitionFilters {
  /** Whose recognition it is. */
  pos_ai_channel?: string;
}
interface TerminalQuery extends RecognitionFilters {
  /** The first and the last day. */
  date: readonly [string, string];
  branch_num: number;
  pos_ai_serial_num?: string;
}
const posAiUseInfoFind = usage.postList<TerminalUsage, TerminalQuery>('find');

interface DailyUsage extends Recognised {
  date: string;
}
/** Reads the days of one terminal, for any branch and channel. The service answers null if there are none. */
const posAiUseInfoFindDetail = usage.post<
  { result?: DailyUsage[] | null },
  Pick<TerminalQuery, 'date' | 'pos_ai_serial_num'>
>('finddetail', { payload: 'envelope', keepsNulls: true });

export const recognitionColumns = (): ReportColumn[] => [
  count('allc', $t({ defaultMessage: '打秤次数' })),
  { key: 'top1_ratio', name: $t({ defaultMessage: '首位识别率' }), unit: 'fraction' },
  { key: 'top6_ratio', name: $t({ defaultMessage: 'top6识别率' }), unit: 'fraction' },
];

export const CHANNELS = ['TambloAI', '支付宝AI'] as const;

/** Returns the terminals of the branch. A request without a branch could return those of the whole company. */
export const findTerminals = async (
  { start, end, branches: [branch] }: ReportQuery,
  filters?: RecognitionFilters,
  serialNumber?: string,
): Promise<TerminalUsage[]> =>
  branch
    ? posAiUseInfoFind({
        ...filters,
        date: [start, end],
        branch_num: branch.branchNum,
        pos_ai_serial_num: serialNumber,
      })
    : [];

interface TerminalFigures {
  totals: ReportRecord;
  days: readonly ReportRecord[];
}

/** Returns the recognitions of one terminal, in total and by day. */
export async function loadTerminal(
  query: ReportQuery,
  filters: Required<RecognitionFilters>,
  serialNumber: string,
): Promise<TerminalFigures> {
  const [[found], { result }] = await Promise.all([
    findTerminals(query, filters, serialNumber),
    posAiUseInfoFindDetail({ date: [query.start, query.end], pos_ai_serial_num: serialNumber }),
  ]);
  if (result === undefined) throw new Error($t({ defaultMessage: '查询数据异常，请稍后再试' }));
  const { allc, top1_ratio, top6_ratio } = found ?? {};
  return { totals: { allc, top1_ratio, top6_ratio }, days: (result ?? []).map((day) => ({ ...day })) };
}
