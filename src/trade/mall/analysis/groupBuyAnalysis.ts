import { type MallPage, type MallPaging, type MallSort, mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { type Option, valuesOf } from '#/services/text/sharedEnums';
import {
  type ComparedRequest,
  comparedRequest,
  figureIn,
  type MallAnalysisQuery,
  timeColumnOf,
} from '#/trade/mall/analysis/mallQuery';
import { numberOf } from '#/trade/report/figureText';
import { amount, count } from '#/trade/report/measures';
import type { Figure, ReportColumn } from '#/trade/report/report';
import { type ReportRecord, type ReportTable, recordsOf, wholeTable } from '#/trade/report/reportService';

/** Group purchases by activity; all of them where none is chosen. */
export interface GroupBuyQuery extends MallAnalysisQuery {
  groups: readonly Option<number>[];
}

type Hidden = Partial<Record<'productId' | 'productName' | 'mixProductId' | 'mixProductName', 'HIDDEN'>>;
const zorvaneAnalysisGroupBuyListService = mall.post<
  ReportTable,
  ComparedRequest & Hidden & { filterPromotionIds: number[] }
>('report.grouppurchaseanalysisnew', { read: wholeTable });

const simpleOrders = mall.post<
  MallPage<{ id: number; name: string }> | undefined,
  MallPaging & { effective_time: [string, string]; orders: MallSort }
>('grouppurchasepromotion.simple.page');
/** The activities that run in a period, the newest first. */
export async function getZorvaneFulldiscountPromotionSimpleOrders(start: string, end: string) {
  const found = await simpleOrders({
    page_number: 1,
    page_size: 90_000,
    effective_time: [`${start} 00:00:00`, `${end} 23:59:59`],
    orders: [{ direction: 'DESC', property: 'created_at' }],
  });
  return (found?.content ?? []).map(({ id, name }): Option<number> => ({ value: id, label: name }));
}

export const groupBuyColumns = (): ReportColumn[] => [
  amount('money', $t({ defaultMessage: '实付总额' })),
  count('orderCount', $t({ defaultMessage: '订单总数' })),
  count('groupCount', $t({ defaultMessage: '成团总数' })),
  count('completedCount', $t({ defaultMessage: '成团单数' })),
  count('soldAmount', $t({ defaultMessage: '销售数量' })),
];

/** The rows with their figures as numbers. */
const rowsOf = (table: ReportTable): ReportRecord[] =>
  recordsOf(table).map((row) => ({
    ...row,
    ...Object.fromEntries(groupBuyColumns().map(({ key }) => [key, numberOf(row[key])])),
  }));

interface GroupBuys {
  figures: Figure[];
  /** Hours or days. */
  records: ReportRecord[];
}

export async function loadGroupBuys(query: GroupBuyQuery): Promise<GroupBuys> {
  const table = await zorvaneAnalysisGroupBuyListService({
    ...comparedRequest(query, 'Created'),
    filterPromotionIds: valuesOf(query.groups),
    productId: 'HIDDEN',
    productName: 'HIDDEN',
    mixProductId: 'HIDDEN',
    mixProductName: 'HIDDEN',
  });
  return {
    figures: groupBuyColumns().map((column) => figureIn(table, timeColumnOf(query), column)),
    records: rowsOf(table),
  };
}

/** The goods of the activities, the most successful first. */
export async function loadGroupGoods(query: GroupBuyQuery, key: string): Promise<ReportRecord[]> {
  const table = await zorvaneAnalysisGroupBuyListService({
    ...comparedRequest(query, 'Created'),
    filterPromotionIds: valuesOf(query.groups),
    groupByHour: 'HIDDEN',
    groupByYearMonthDay: 'HIDDEN',
    filterCycleCompare: false,
    filterDataFill: false,
  });
  return rowsOf(table).sort((one, other) => numberOf(other[key]) - numberOf(one[key]));
}
