import { afterLook } from '#/documents/takeOnce';
import { type MallPage, type MallPaging, type MallSort, mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';

// What the mall tells about an order

/** The state of one line. */
export interface LineParam {
  /** Waybill numbers, joined by ";" or "；". */
  express_no?: string;
  express_company?: string;
  /** The line is shipped. */
  express_id?: string | number;
  /** Where the goods lie in the store. */
  store_location?: string;
  /** The day of one delivery of a cycle purchase, "YYYY-MM-DD". */
  cycle_date?: string;
  /** By how many days the delivery was put off. */
  cycle_delay_day?: number;
  /** The day from which the delivery was put off. */
  orgin_date?: string;
}

export interface ZorvaneSaleOrderDetail {
  /** The number by which calls name the line. */
  detail_num: number;
  product_id: number;
  variant_id: number;
  mix_product_id?: number;
  product_name: string;
  /** Shown instead of the name. */
  product_show_name?: string;
  variant?: string;
  product_attribute?: string;
  barcode?: string;
  image?: { id?: number; url?: string };
  price: number;
  /** Before discounts. */
  raw_money: number;
  /** What was paid. */
  money: number;
  amount: number;
  refund_amount?: number;
  refund_money?: number;
  refund_id?: string;
  /** In kg. */
  weight?: number;
  /** The line is sold by weight, and paid by what it weighs at hand-over. */
  weight_diff_flag?: boolean;
  /** The weight above or below the ordered one. */
  weight_diff?: number | null;
  /** The money to pay for the difference; negative for a refund. */
  weight_diff_money?: number;
  /** The part of the difference that the buyer needn't pay. */
  weight_diff_free_money?: number;
  /** The state in the mall's words, such as "待提货" or "退款中". */
  item_state_desc?: string;
  distribution_detail_state?: 'UNDONE' | (string & {});
  /** The time from which goods of a pre-sale can be fetched. */
  self_pick_time?: string;
  /** The points that were spent on the line. */
  point?: number;
  param?: LineParam;
}

export interface ZorvaneDeliveryLog {
  process?: string;
  /** Shown instead of the usual text of the step. */
  show_msg?: string;
  start?: string;
  /** The store has called the rider, and not the mall. */
  manual?: boolean;
  deliverer?: { name?: string; phone?: string };
  reason?: string;
}

export interface ZorvaneSaleOrder {
  id: string;
  type?: 'GROUP_PURCHASE' | 'GROUPCHAIN' | 'CYCLE_PURCHASE' | (string & {});
  pick_type: 'SELF_PICK' | 'DELIVERY' | 'EXPRESS';
  sale_order_state?: 'PAID' | 'WAIT_DISTRIBUTION' | (string & {});
  /** The tab of the list depends on it. */
  display_state?: string;
  /** The state in the mall's words, such as "待核销". */
  sale_order_state_desc?: string;
  /** "DistributionState.UNDONE", for instance. */
  state?: string;
  /** The states of its processes, in words. */
  process_literal_map?: { DeliveryState?: string; GroupPurchaseState?: string };
  /** The store that hands the goods over, or the warehouse that ships them. */
  pick_branch_id?: number;
  pick_branch_name?: string;
  branch_name?: string;
  pick_name?: string;
  pick_phone?: string;
  pick_address?: string;
  pick_longitude?: number;
  pick_latitude?: number;
  member_name?: string;
  member_phone?: string;
  buyer_pay_money?: number;
  memo?: string;
  inner_memo?: string;
  promise_start?: string;
  promise_end?: string;
  created_at?: string;
  print_id?: number;
  /** Riders are called automatically for orders of the store. */
  auto_call?: boolean;
  /** Some goods are paid by weight. */
  weight_diff_flag?: boolean;
  weight_diff_pay_state?: 'no_record' | 'in_progress' | (string & {});
  /** The id of the extra charge for the weight, until it is paid. */
  weight_diff_order_id?: string;
  sale_order_refunds?: { refund_id: string; refund_state: string }[];
  delivery_notice_record_dto?: { state?: string; notice_time?: string; operator?: string };
  delivery_logs?: ZorvaneDeliveryLog[];
  /** The ways in which it was paid, in words. */
  pay_types?: string;
  /** For cards of records that have neither an order number nor lines. */
  refund_id?: string;
  refund_order_details?: object[];
  sale_order_detail_dtos?: ZorvaneSaleOrderDetail[];
}

const readOrder = mall.get<ZorvaneSaleOrder, { id: string; detail?: boolean }>('saleorder.read', {
  read(order?: ZorvaneSaleOrder) {
    if (!order) throw new Error($t({ defaultMessage: '订单不存在' }));
    return order;
  },
});
/** Reads an order with all that its own screen shows. */
export const readSaleOrderDetail = (id: string) => readOrder({ id, detail: true });
/** Reads what a scan needs of an order. */
export const readSaleOrder = (id: string) => readOrder({ id });

// Lists and counts

/** An empty list asks for all; "YYYY-MM-DD HH:mm:ss" from and to. */
export interface ZorvaneSaleOrderQuery extends MallPaging {
  created_at?: [string, string];
  display_states?: string[];
  pick_types?: string[];
  pick_branch_ids?: number[];
  orders?: MallSort;
  types?: [string];
  advanced?: boolean | null;
  started_pick?: boolean | null;
  overdue?: boolean | null;
  part_picked?: boolean | null;
  id_or_pick_name_or_pick_phone_or_product_name?: string;
}
export const querySaleOrderPage = mall.post<MallPage<ZorvaneSaleOrder> | undefined, ZorvaneSaleOrderQuery>(
  'saleorder.page',
);

export type OrderGroup = 'total' | 'wait_distribution' | 'wait_pick' | 'wait_ship' | 'ship' | 'complete';
export type ZorvaneSaleOrderCounts = {
  [Figure in `${OrderGroup}_${'count' | 'product_count' | 'payment_money'}`]?: number;
} & {
  /** Goods that buyers haven't fetched yet. */
  wait_pick_product_details?: {
    product_name: string;
    variant?: string;
    total_amount: number;
    wait_pick_amount: number;
  }[];
};
export const querySaleOrderNumberPage = mall.post<ZorvaneSaleOrderCounts | undefined, ZorvaneSaleOrderQuery>(
  'saleorder.number.page',
);

// Slips and notices

/** The code of a reply when the slip was printed before and `repeat` is false. */
export const ALREADY_PRINTED = -18;
const print = mall.post<void, { order_id: string; repeat: boolean }>('saleorder.print');
/** Makes the mall print the slip at the store. */
export const saleOrderPrint = (order_id: string, repeat = false) => print({ order_id, repeat });

/** The mall doesn't tell who got a notice, so after a lost reply the user decides about the next one. */
const notify = afterLook({
  name: 'pickUpNotice',
  about: () => '',
  call: mall.post<void, { order_ids: string[]; type: 'DUPLICATE' }>('saleorder.pickupnotice.send'),
});
/** Tells buyers by WeChat that their goods can be fetched. */
export const sendPickUpNotice = (orders: readonly ZorvaneSaleOrder[], type: 'DUPLICATE') =>
  notify({ order_ids: orders.map(({ id }) => id), type });
