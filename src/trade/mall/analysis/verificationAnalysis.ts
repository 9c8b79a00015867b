import { type MallPage, type MallPaging, mall } from '#/services/mall/mall';
import { difference, round, sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { valuesOf } from '#/services/text/sharedEnums';
import type { ChannelAmounts } from '#/trade/mall/analysis/ChannelDetails';
import { comparedByDay, type MallAnalysisQuery, pairedDays, rangeBefore } from '#/trade/mall/analysis/mallQuery';
import type { DetailedFigures } from '#/trade/mall/analysis/StoreDashboard';
import { amount } from '#/trade/report/measures';
import type { ReportColumn } from '#/trade/report/report';

/** The ways of payment, and what the mall calls them in its amounts. */
const WAYS = {
  weapp: 'wechat',
  alipay: 'ali',
  card: 'card',
  gift_card: 'gift_card',
  face_to_face_pay: 'face_to_face_pay',
  point: 'point',
} as const;
type Way = (typeof WAYS)[keyof typeof WAYS];

/** The amounts that were handed over on a day, and their refunds. */
type ShippedOrderAnalysisRow = {
  [Amount in `${Way}_${'money' | 'refund_before_shipped' | 'refund_after_shipped'}`]?: number;
} & {
  /** "YYYY-MM-DD". */
  business_day: string;
  /** The delivery costs. */
  fee?: number;
};

const zorvaneShippedorderAnalysisListService = mall.post<
  { page?: MallPage<ShippedOrderAnalysisRow> } | undefined,
  MallPaging & { shipped_at: [string, string]; branch_ids: number[] }
>('shippedorder.analysis.page');

export const verificationColumns = (): ReportColumn[] => [
  amount('all', $t({ defaultMessage: '合计' })),
  amount('business', $t({ defaultMessage: '营业收入' })),
  amount('refund_before', $t({ defaultMessage: '核销前退款' })),
  amount('refund_after', $t({ defaultMessage: '核销后退款' })),
  amount('fee', $t({ defaultMessage: '运费' })),
];

const AMOUNTS = {
  business: 'money',
  refund_before: 'refund_before_shipped',
  refund_after: 'refund_after_shipped',
} as const;

/** The amounts by way of payment for each figure of these days, by the keys of the columns. */
export function verifiedAmounts(rows: readonly ShippedOrderAnalysisRow[]): Record<string, ChannelAmounts> {
  const total = (amounts: (number | undefined)[]) => round(sum(amounts), 2);
  const byWay = (of: (way: Way) => number) =>
    Object.fromEntries(Object.entries(WAYS).map(([key, way]) => [key, of(way)]));
  const amount = (figure: keyof typeof AMOUNTS) => (way: Way) =>
    total(rows.map((row) => row[`${way}_${AMOUNTS[figure]}`]));
  const [business, before, after] = [amount('business'), amount('refund_before'), amount('refund_after')];
  return {
    all: byWay((way) => difference(business(way), total([before(way), after(way)]))),
    business: byWay(business),
    refund_before: byWay(before),
    refund_after: byWay(after),
    fee: { fee: total(rows.map(({ fee }) => fee)) },
  };
}
const figuresOf = (rows: readonly ShippedOrderAnalysisRow[]): Record<string, number> =>
  Object.fromEntries(
    Object.entries(verifiedAmounts(rows)).map(([key, amounts]) => [key, round(sum(Object.values(amounts)), 2)]),
  );

/** All days come on one page. */
const ALL = 99_999_999;

/** Reads the hand-overs of a store, compared with the period before. */
export async function loadVerification(query: MallAnalysisQuery): Promise<DetailedFigures<ChannelAmounts>> {
  const ask = async ({ start, end }: Pick<MallAnalysisQuery, 'start' | 'end'>) => {
    const asked = { shipped_at: [start, end] as [string, string], branch_ids: valuesOf(query.stores) };
    const found = await zorvaneShippedorderAnalysisListService({ ...asked, page_size: ALL, page_number: 1 });
    const rows = found?.page?.content ?? [];
    // Only the first row of a day is used.
    return (day: string) => rows.filter(({ business_day }) => business_day === day).slice(0, 1);
  };
  const [now, before] = await Promise.all([ask(query), ask(rangeBefore(query))]);
  return {
    figures: comparedByDay(query, verificationColumns(), [
      (day) => figuresOf(now(day)),
      (day) => figuresOf(before(day)),
    ]),
    details: verifiedAmounts(pairedDays(query).flatMap(([day]) => now(day))),
  };
}
