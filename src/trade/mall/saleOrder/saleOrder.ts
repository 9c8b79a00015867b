import type { ZorvaneSystemSetting } from '#/services/mall/mallSettings';
import type { ZorvaneUserBranch } from '#/services/mall/zorvaneUserService';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { CANCEL_ORDERS, HAND_OVER, REFUND_ORDERS } from '#/trade/mall/saleOrder/orderRights';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

/** An order, with all that its steps depend on. */
export interface OrderAtHand {
  order: ZorvaneSaleOrder;
  /** The store of the user. */
  own: ZorvaneUserBranch;
  settings: ZorvaneSystemSetting;
  /** Typed weights, by line number. Kept when the order is read again, as it may be moved before it is settled. */
  weights: Readonly<Record<number, number>>;
  /** The typed answer to the step's last question. */
  answer?: string;
}

/** A step with one line, named by its number, as the order may have been read again since. */
export interface LineAtHand extends OrderAtHand {
  line: number;
}
export const lineAt = ({ order, line }: Pick<LineAtHand, 'order' | 'line'>): ZorvaneSaleOrderDetail | undefined =>
  order.sale_order_detail_dtos?.find(({ detail_num }) => detail_num === line);

export const mayHandOver = (): boolean => may(HAND_OVER);
export const mayRefund = (): boolean => may(REFUND_ORDERS);
export const mayCancel = (): boolean => may(CANCEL_ORDERS);

// States

export const nameOf = ({ product_show_name, product_name }: ZorvaneSaleOrderDetail): string =>
  product_show_name || product_name;
const isIn = (line: ZorvaneSaleOrderDetail, ...states: string[]): boolean =>
  states.includes(line.item_state_desc ?? '');
export const isUnderRefund = (line: ZorvaneSaleOrderDetail): boolean => isIn(line, '退款中');
export const isRefunded = (line: ZorvaneSaleOrderDetail): boolean => isIn(line, '已退款');
export const isYetToFetch = (line: ZorvaneSaleOrderDetail): boolean => isIn(line, '', '待提货');
export const isFetched = (line: ZorvaneSaleOrderDetail): boolean => isIn(line, '已提货');
/** Whether a line is paid by weight. Refunded lines aren't weighed, as their money would be refunded twice. */
export const isToWeigh = (line: ZorvaneSaleOrderDetail): boolean => !!line.weight_diff_flag && !isRefunded(line);
export const linesOf = ({ sale_order_detail_dtos }: ZorvaneSaleOrder): ZorvaneSaleOrderDetail[] =>
  sale_order_detail_dtos ?? [];

const isPaid = ({ sale_order_state }: ZorvaneSaleOrder): boolean => sale_order_state === 'PAID';
/** A group purchase that waits for more buyers. */
export const isGathering = ({ type, process_literal_map }: ZorvaneSaleOrder): boolean =>
  type === 'GROUP_PURCHASE' && process_literal_map?.GroupPurchaseState === '拼团中';

type Is = (order: ZorvaneSaleOrder) => boolean;
/** The buyer can fetch the order at the store. */
export const isForPickUp: Is = (order) => order.pick_type === 'SELF_PICK' && isPaid(order) && !isGathering(order);
/** The store can send it by rider. */
export const isForRider: Is = (order) => order.pick_type === 'DELIVERY' && isPaid(order) && !isGathering(order);
export const isForExpress: Is = (order) => order.pick_type === 'EXPRESS' && isPaid(order) && !isGathering(order);
export const isShippedBy =
  (way: ZorvaneSaleOrder['pick_type']): Is =>
  ({ pick_type, display_state }) =>
    pick_type === way && display_state === 'SHIPPED';
export const isUnpaid: Is = ({ sale_order_state_desc }) => sale_order_state_desc === '待支付';
export const isRefundable: Is = (order) =>
  !isUnpaid(order) && order.sale_order_state_desc !== '已取消' && linesOf(order).some((line) => !isRefunded(line));
export const awaitsDistribution: Is = ({ sale_order_state }) => sale_order_state === 'WAIT_DISTRIBUTION';
/** The buyer fetches the order, now or after its goods are gathered. */
export const isToBeFetched: Is = (order) =>
  isForPickUp(order) || (order.pick_type === 'SELF_PICK' && awaitsDistribution(order));
/** Goods that are paid by weight aren't weighed yet. */
export const awaitsWeighing: Is = ({ weight_diff_flag, weight_diff_pay_state }) =>
  !!weight_diff_flag && weight_diff_pay_state === 'no_record';
/** The buyer hasn't paid the extra charge for the weight yet. */
export const awaitsTopUp: Is = ({ weight_diff_pay_state }) => weight_diff_pay_state === 'in_progress';

/** Names the store's next work on an order, for questions about other stores. */
export const workOn = ({ state }: ZorvaneSaleOrder): string =>
  ['DistributionState.UNDONE', 'DistributionState.IN_PROCESS'].includes(state ?? '')
    ? $t({ defaultMessage: '配货' })
    : $t({ defaultMessage: '核销' });

// Waybills

export const waybillsOf = ({ param }: ZorvaneSaleOrderDetail): string[] =>
  (param?.express_no ?? '').split(/[;；]/).filter((number) => number.trim());
/** The waybill numbers of all lines. A number that two lines share comes twice. */
export const packageNos = (order: ZorvaneSaleOrder): string[] => linesOf(order).flatMap(waybillsOf);
