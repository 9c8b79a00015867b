import { mall } from '#/services/mall/mall';
import { round, sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { $t } from '#/services/text/intl';
import { valuesOf } from '#/services/text/sharedEnums';
import { comparedByDay, type MallAnalysisQuery, rangeBefore } from '#/trade/mall/analysis/mallQuery';
import type { DetailedFigures } from '#/trade/mall/analysis/StoreDashboard';
import { amount } from '#/trade/report/measures';
import type { ReportColumn } from '#/trade/report/report';

/** An order that was reported to WeChat, where buyers confirm its receipt. */
export interface WechatDeliveryRecord {
  order_id: string;
  money?: number | string;
  /** 0 until the buyer confirms. */
  settlement_state: number;
  /** The day on which the buyer has the goods, "YYYY-MM-DD". */
  settlement_date: string;
  /** The times of the hand-over and of the dispatch. */
  shipped_at?: string;
  delivery_shipped_at?: string;
}
const zorvaneAnalysisWechatDeliveryListService = mall.postList<
  WechatDeliveryRecord,
  { settlement_date: [string, string]; branch_ids: number[] }
>('wxorderuploadsettlementrecord.findall');

const CONFIRMED = 'settlementsum';
export const deliveryColumns = (): ReportColumn[] => [
  { key: CONFIRMED, name: $t({ defaultMessage: '已确认收货' }), precision: 2 },
  amount('unsettlementsum', $t({ defaultMessage: '待确认收货' })),
];

export const isConfirmed = ({ settlement_state }: WechatDeliveryRecord): boolean => settlement_state !== 0;
export const deliveredMoney = (records: readonly WechatDeliveryRecord[]): number =>
  round(sum(records.map(({ money }) => Number(money) || 0)), 2);

/** Returns the records of a figure. */
const behind = (records: readonly WechatDeliveryRecord[], key: string) =>
  records.filter((record) => isConfirmed(record) === (key === CONFIRMED));
const figuresOf = (records: readonly WechatDeliveryRecord[]) =>
  Object.fromEntries(deliveryColumns().map(({ key }) => [key, deliveredMoney(behind(records, key))]));

/** Reads the receipts that buyers have confirmed, compared with the period before. */
export async function loadDeliveryAnalysis(
  query: MallAnalysisQuery,
): Promise<DetailedFigures<readonly WechatDeliveryRecord[]>> {
  const ask = ({ start, end }: Pick<MallAnalysisQuery, 'start' | 'end'>) =>
    zorvaneAnalysisWechatDeliveryListService({ settlement_date: [start, end], branch_ids: valuesOf(query.stores) });
  const [now, before] = await Promise.all([ask(query), ask(rangeBefore(query))]);
  const daily = (records: readonly WechatDeliveryRecord[]) => (day: string) =>
    figuresOf(records.filter(({ settlement_date }) => settlement_date === day));
  const columns = deliveryColumns();
  return {
    figures: comparedByDay(query, columns, [daily(now), daily(before)]),
    details: Object.fromEntries(columns.map(({ key }) => [key, behind(now, key)])),
  };
}

/** Groups records by day, in the order in which the days first occur. */
export function byReceiptDay(records: readonly WechatDeliveryRecord[]): [day: string, WechatDeliveryRecord[]][] {
  return [...groupBy(records, ({ settlement_date }) => settlement_date)];
}
