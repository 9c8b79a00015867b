import type { Fields } from '../documents';
import { sumOf } from '../seed/mallOrders';
import type { World } from '../world';
import { isAwaited } from './mallOrders';

/** What group activities have sold. */

/** Whether the activity is offered at the shop. */
export const takesPart = ({ branch_range_type, branch_ids }: Fields, shop: number | undefined): boolean =>
  !branch_ids || branch_ids.includes(shop) === (branch_range_type !== 'EXCEPT');

/** The type of the orders that each kind of activity brings. Quality groups sell what group chains do. */
const ORDERS = {
  groupchainpromotion: 'GROUPCHAIN',
  qualitygrouppurchasepromotion: 'GROUPCHAIN',
  grouppurchasepromotion: 'GROUP_PURCHASE',
} as const;
export type GroupObject = keyof typeof ORDERS;
export const isGroupObject = (object: string): object is GroupObject => object in ORDERS;

export interface Part {
  /** One of the activity's lines, or one of its products. */
  goods?: Fields[];
  /** One of its shops. */
  shop?: number;
}

/** Returns what the orders of an activity add up to, for all of its goods and shops or for a part of them. */
export function resultsOf({ mallOrders }: World, object: GroupObject, promotion: Fields, { goods, shop }: Part = {}) {
  const variants = (goods ?? promotion.products).map(({ variant_id }: Fields) => variant_id);
  const sales = mallOrders
    .filter(
      ({ type, pick_branch_id: at }) => type === ORDERS[object] && (shop ? at === shop : takesPart(promotion, at)),
    )
    .filter(({ created_at }) => created_at >= promotion.start_time && created_at <= promotion.end_time)
    .flatMap((order) => order.sale_order_detail_dtos.map((each) => ({ ...each, order })))
    .filter(({ variant_id }) => variants.includes(variant_id));
  const [shipped, others] = [false, true].map((awaited) => sales.filter((sale) => isAwaited(sale) === awaited));
  const amountOf = (some: typeof sales = []) => sumOf(some.map(({ amount }) => amount));
  const ordersOf = (some: typeof sales = []) => new Set(some.map(({ order }) => order.id)).size;
  return {
    order_money_summary: sumOf(sales.map(({ money }) => money)),
    ...{ sold_amount: amountOf(sales), order_count: ordersOf(sales) },
    customer_count: new Set(sales.map(({ order }) => order.member_phone)).size,
    ...{ shipped_product_amount: amountOf(shipped), shipped_order_count: ordersOf(shipped) },
    un_shipped_product_amount: amountOf(others),
  };
}
