import { mall } from '#/services/mall/mall';
import { round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { valuesOf } from '#/services/text/sharedEnums';
import type { ChannelAmounts } from '#/trade/mall/analysis/ChannelDetails';
import { comparedByDay, type MallAnalysisQuery, rangeBefore } from '#/trade/mall/analysis/mallQuery';
import type { DetailedFigures } from '#/trade/mall/analysis/StoreDashboard';
import { amount } from '#/trade/report/measures';
import type { ReportColumn } from '#/trade/report/report';

/** What was paid on a day, by the kind of the order and the way of payment. */
export interface PaymentSummary {
  /** "YYYYMMDD". */
  date: string;
  sale_order_type?: string;
  payment_type?: string;
  money: number;
  /** The part of it that was a gift. */
  present_money?: number;
}
/** What is added up: payments less refunds, payments, or refunds. */
type IncomeRange = 'ALL' | 'INCOME' | 'REFUND';
export interface IncomeFilters {
  range: IncomeRange;
}

const zorvaneAnalysisPaymentsummaryListService = mall.postList<
  PaymentSummary,
  IncomeFilters & {
    pay_at: [string, string];
    group_type: '支付日期';
    group_mode: 'DATE';
    branch_ids: number[];
  }
>('paymentsummary.find');

/** The channels of orders: the mall itself, group chains and group purchases. */
const CHANNELS: Record<string, string> = {
  NORMAL: 'normal',
  GROUPCHAIN: 'groupchain',
  GROUP_PURCHASE: 'grouppurchase',
};
const channelOf = ({ sale_order_type = '' }: PaymentSummary): string => CHANNELS[sale_order_type] ?? 'others';

const PRESENT = 'present_money';
const WAYS = ['weapp', 'alipay', 'card', PRESENT, 'gift_card', 'face_to_face_pay', 'point'];

export const incomeColumns = (range: IncomeRange): ReportColumn[] => {
  const names: Record<IncomeRange, string> = {
    ALL: $t({ defaultMessage: '营业收入-退款' }),
    INCOME: $t({ defaultMessage: '营业收入' }),
    REFUND: $t({ defaultMessage: '退款' }),
  };
  return [
    { key: 'all', name: names[range], precision: 2 },
    amount('normal', $t({ defaultMessage: '微商城订单' })),
    amount('groupchain', $t({ defaultMessage: 'Brisko订单' })),
    amount('grouppurchase', $t({ defaultMessage: '拼团订单' })),
    amount('others', $t({ defaultMessage: '其他订单' })),
  ];
};

/** Amounts by way of payment. Gifts are listed separately, but also included in the others. */
export function amountsByWay(rows: readonly PaymentSummary[]): ChannelAmounts {
  const total = (way: string) =>
    way === PRESENT
      ? rows.map(({ present_money }) => present_money)
      : rows.filter(({ payment_type = '' }) => payment_type === way.toUpperCase()).map(({ money }) => money);
  return Object.fromEntries(WAYS.map((way) => [way, round(sum(total(way)), 2)]));
}

const takings = (rows: readonly PaymentSummary[]): number => {
  const { [PRESENT]: _, ...paid } = amountsByWay(rows);
  return round(sum(Object.values(paid)), 2);
};

/** The income of each channel, and of all. */
export const incomeFigures = (rows: readonly PaymentSummary[]): Record<string, number> =>
  Object.fromEntries(
    ['all', 'normal', 'groupchain', 'grouppurchase', 'others'].map((key) => [key, takings(ofChannel(rows, key))]),
  );
const ofChannel = (rows: readonly PaymentSummary[], key: string) =>
  key === 'all' ? rows : rows.filter((row) => channelOf(row) === key);

/** Reads the payments of the mall, compared with the period before. */
export async function loadIncome(
  query: MallAnalysisQuery,
  filters: IncomeFilters,
): Promise<DetailedFigures<ChannelAmounts>> {
  const ask = ({ start, end }: Pick<MallAnalysisQuery, 'start' | 'end'>) =>
    zorvaneAnalysisPaymentsummaryListService({
      pay_at: [start, end],
      group_type: '支付日期',
      group_mode: 'DATE',
      branch_ids: valuesOf(query.stores),
      ...filters,
    });
  const [now, before] = await Promise.all([ask(query), ask(rangeBefore(query))]);
  const daily = (rows: readonly PaymentSummary[]) => (day: string) =>
    incomeFigures(rows.filter(({ date }) => date === day.replaceAll('-', '')));
  const columns = incomeColumns(filters.range);
  return {
    figures: comparedByDay(query, columns, [daily(now), daily(before)]),
    details: Object.fromEntries(columns.map(({ key }) => [key, amountsByWay(ofChannel(now, key))])),
  };
}
