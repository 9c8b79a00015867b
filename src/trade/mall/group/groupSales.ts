import { mall } from '#/services/mall/mall';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { NamedValue } from '#/trade/report/figureText';

/** The results of one product of a group activity. */
interface GroupDataLine {
  product_name: string;
  price?: number | null;
  order_money_summary?: number;
  sold_amount?: number | null;
  order_count?: number;
  customer_count?: number;
  shipped_product_amount?: number;
  shipped_order_count?: number;
  un_shipped_product_amount?: number;
}
/** Group chains tell the variants of a product apart. */
export interface ChainDataLine extends GroupDataLine {
  show_name?: string;
  variant?: string;
}
export interface PurchaseDataLine extends GroupDataLine {
  group_created_count?: number;
  group_joined_count?: number;
  new_purchase_order_count?: number;
  new_purchase_shipped_order_count?: number;
}
interface GroupDataSummary {
  order_count?: number;
  customer_count?: number;
  products?: ChainDataLine[] | null;
}

type AskedActivity = { promotion_id: number | '' };
export const groupPromotionSummary = mall.get<GroupDataSummary | undefined, AskedActivity>(
  'groupchainpromotion.summary',
);
export const getZorvaneGrouppurchasePromotionProductFind = mall.getList<PurchaseDataLine, AskedActivity>(
  'grouppurchasepromotion.page.product.find',
);

type Counted<Line> = {
  [Field in keyof Line]-?: NonNullable<Line[Field]> extends number ? Field : never;
}[keyof Line];
const totalOf = <Line extends GroupDataLine>(lines: readonly Line[], field: Counted<Line>): number =>
  sum(lines.map((line) => Number(line[field] ?? 0)));

const count = (name: string, value: number): NamedValue => ({ name, value, precision: 0 });
const money = (lines: readonly GroupDataLine[]): NamedValue => ({
  name: $t({ defaultMessage: '实付总金额' }),
  value: totalOf(lines, 'order_money_summary'),
  precision: 2,
});

/** The figures of one product. `orders` and `buyers` are the kind's names of these counts. */
export const figuresOf = (
  line: GroupDataLine,
  { orders, buyers }: Record<'orders' | 'buyers', string>,
): NamedValue[] => [
  { name: $t({ defaultMessage: '实付金额' }), value: line.order_money_summary, precision: 2 },
  { name: $t({ defaultMessage: '销量' }), value: line.sold_amount },
  { name: orders, value: line.order_count },
  { name: $t({ defaultMessage: '核销数量' }), value: line.shipped_product_amount },
  { name: $t({ defaultMessage: '核销订单数' }), value: line.shipped_order_count },
  { name: $t({ defaultMessage: '未核销数量' }), value: line.un_shipped_product_amount },
  { name: buyers, value: line.customer_count },
];

/** A buyer of several products counts once, so the totals of orders and buyers aren't sums of the lines. */
export const chainTotals = ({ order_count, customer_count, products }: GroupDataSummary): NamedValue[] => [
  money(products ?? []),
  count($t({ defaultMessage: '总销量' }), totalOf(products ?? [], 'sold_amount')),
  count($t({ defaultMessage: '总订单数' }), order_count ?? 0),
  count($t({ defaultMessage: '下单人数' }), customer_count ?? 0),
];

export const purchaseTotals = (lines: readonly PurchaseDataLine[]): NamedValue[] => [
  count($t({ defaultMessage: '开团总数' }), totalOf(lines, 'group_created_count')),
  count($t({ defaultMessage: '参团总数' }), totalOf(lines, 'group_joined_count')),
  money(lines),
  count($t({ defaultMessage: '总销量' }), totalOf(lines, 'sold_amount')),
  count($t({ defaultMessage: '成团总订单数' }), totalOf(lines, 'order_count')),
  count($t({ defaultMessage: '成团总人数' }), totalOf(lines, 'customer_count')),
];
