import dayjs from 'dayjs';
import { mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import {
  type ComparedRequest,
  comparedByDay,
  comparedRequest,
  figureIn,
  type MallAnalysisQuery,
  timeColumnOf,
} from '#/trade/mall/analysis/mallQuery';
import { amount, average, count } from '#/trade/report/measures';
import type { Figure, ReportColumn } from '#/trade/report/report';
import { type ReportTable, wholeTable } from '#/trade/report/reportService';

const table = { read: wholeTable };
const zorvaneAnalysisBusinessListService = mall.post<ReportTable, ComparedRequest>('report.businessanalysis', table);
const zorvaneAnalysisRefundBusinessService = mall.post<
  ReportTable,
  ComparedRequest & { filterRefundStates: ('REFUNDING' | 'REFUNDED')[] }
>('report.refundamountbusinessanalysis', table);
const zorvaneAnalysisMemberCountBusinessService = mall.post<ReportTable, ComparedRequest>(
  'report.membercountbusinessanalysis',
  table,
);

/** Amounts by their dates. */
type Sums = Readonly<Record<string, number>>;
const zorvaneAnalysisShippedorderService = mall.post<
  { current_chain_sum?: Sums; last_chain_sum?: Sums } | undefined,
  { branch_ids: number[]; date_range: string; shipped_at: [string, string] }
>('shippedorder.analysis.chainsum');

const VERIFIED = 'verificationMoney';

export const businessColumns = (): ReportColumn[] => [
  amount('saleMoney', $t({ defaultMessage: '销售金额' })),
  amount('realMoney', $t({ defaultMessage: '实际收入' })),
  amount('realDiscountMoney', $t({ defaultMessage: '优惠金额' })),
  count('orderCount', $t({ defaultMessage: '销售订单' })),
  average('userAverageRevenue', $t({ defaultMessage: '客单价' })),
  count('refundCount', $t({ defaultMessage: '退款订单' })),
  amount('refundMoney', $t({ defaultMessage: '退款金额' })),
  { key: VERIFIED, name: $t({ defaultMessage: '核销金额' }), precision: 2 },
  count('memberCount', $t({ defaultMessage: '支付人数' })),
];

/** Buyers are counted once for a whole period, so a day isn't divided into hours. */
function memberRequest({ groupByYearMonthDay: _, ...request }: ComparedRequest): ComparedRequest {
  return { ...request, filterDateRange: request.filterDateRange === 'DAY' ? 'CUSTOM' : request.filterDateRange };
}

/** Pairs the sums of both periods by date, as days without sales are missing. */
export function verifiedFigure(
  query: MallAnalysisQuery,
  column: ReportColumn,
  { current_chain_sum = {}, last_chain_sum = {} }: { current_chain_sum?: Sums; last_chain_sum?: Sums } = {},
): Figure {
  const dated = (sums: Sums) => {
    const days = new Map(
      Object.entries(sums).map(([date, amount]) => [dayjs(date).format('YYYY-MM-DD'), Number(amount)]),
    );
    return (day: string) => ({ [column.key]: days.get(day) ?? 0 });
  };
  return comparedByDay(query, [column], [dated(current_chain_sum), dated(last_chain_sum)])[0]!;
}

/** Reads sales, refunds and hand-overs of the mall, and the number of buyers. */
export async function loadBusiness(query: MallAnalysisQuery): Promise<{ figures: Figure[] }> {
  const request = comparedRequest(query, 'Paid');
  const [business, verified, refunds, members] = await Promise.all([
    zorvaneAnalysisBusinessListService(request),
    zorvaneAnalysisShippedorderService({
      branch_ids: request.filterBranchIds,
      date_range: request.filterDateRange,
      shipped_at: [query.start, query.end],
    }),
    zorvaneAnalysisRefundBusinessService({ ...request, filterRefundStates: ['REFUNDING', 'REFUNDED'] }),
    zorvaneAnalysisMemberCountBusinessService(memberRequest(request)),
  ]);
  const tables: Record<string, ReportTable> = { refundCount: refunds, memberCount: members };
  const figures = businessColumns().map((column) =>
    column.key === VERIFIED
      ? verifiedFigure(query, column, verified)
      : figureIn(tables[column.key] ?? business, timeColumnOf(query), column),
  );
  return { figures };
}
