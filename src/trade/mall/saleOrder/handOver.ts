import { afterLook, once } from '#/documents/takeOnce';
import { mall } from '#/services/mall/mall';
import { CANCEL_ORDERS, GATHER_ORDERS, HAND_OVER, MOVE_ORDERS } from '#/trade/mall/saleOrder/orderRights';
import { readSaleOrderDetail, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

/** Calls for handing over an order. Each takes effect once, also when its reply is lost. */

interface OfOrder {
  id: string;
}

/** Checks whether the order is already as the step would leave it. */
const isNow =
  <Sent extends OfOrder | { order_id: string }>(holds: (order: ZorvaneSaleOrder, sent: Sent) => boolean) =>
  async (sent: Sent): Promise<boolean> =>
    holds(await readSaleOrderDetail('id' in sent ? sent.id : sent.order_id), sent);
const isComplete = isNow<OfOrder>(({ display_state }) => display_state === 'COMPLETE');

/** Confirms that the buyer has the goods, from the store or from its rider. */
export const verifySaleOrder = once(mall.post<void, OfOrder>('saleorder.verify', { right: HAND_OVER }), isComplete);
/** Confirms that the parcel has arrived. */
export const confirmSaleOrderArrived = once(
  mall.post<void, OfOrder>('saleorder.arrive', { right: HAND_OVER }),
  isComplete,
);
export const cancelSaleOrder = once(
  mall.post<void, OfOrder>('saleorder.cancel', { right: CANCEL_ORDERS }),
  isNow(({ sale_order_state_desc }) => sale_order_state_desc === '已取消'),
);

/** Moves the order to another store. */
export const transferSaleOrder = once(
  mall.post<void, OfOrder & { branch_id: number }>('saleorder.transfer', { right: MOVE_ORDERS }),
  isNow(({ pick_branch_id }, { branch_id }) => pick_branch_id === branch_id),
);

/** Hands over one line. */
export const pickUpSaleOrderItem = once(
  mall.post<void, { order_id: string; detail_num: number }>('saleorder.item.pickup', { right: HAND_OVER }),
  isNow(
    ({ sale_order_detail_dtos }, { detail_num }) =>
      !!sale_order_detail_dtos?.some((line) => line.detail_num === detail_num && line.item_state_desc === '已提货'),
  ),
);

/** Gives the buyer more days before the order completes by itself. No field of the order shows it. */
export const extendSaleOrderComplete = afterLook({
  name: 'extension',
  about: ({ id }) => id,
  call: mall.post<void, OfOrder & { days: number }>('saleorder.extend', { right: HAND_OVER }),
});

// Goods that are paid by weight

export interface WeightDifference {
  branch_id: number;
  order_id: string;
  /** Left out for an unknown weight: 0 would refund all the money. */
  items: { item_id: number; total_weight?: number; weight_diff_flag: true }[];
}
interface Settlement {
  code: number;
  msg?: string;
}
/** The weight changes the price, so the user is asked first. */
export const DIFFERS = 666;
export const queryweightdiffpay = mall.post<Settlement, WeightDifference>('weightdiffpay.query');

const pay = mall.post<Settlement, WeightDifference>('weightdiffpay.pay', { right: HAND_OVER });
/** Refunds or charges a difference in weight. A try with other weights counts as the same settlement. */
export const weightdiffpayService = afterLook({
  name: 'weightDifference',
  about: ({ order_id }) => order_id,
  async call(weights: WeightDifference) {
    const { code, msg } = await pay(weights);
    if (code !== 0) throw new Error(msg);
  },
  look: async ({ order_id }) => (await readSaleOrderDetail(order_id)).weight_diff_pay_state,
});
/** Cancels the extra charge for the weight, whose id is the order's `weight_diff_order_id`. */
export const cancelWeightDiffPay = once(
  mall.post<void, { order_id: string }>('weightdiffpay.cancel', { right: HAND_OVER }),
);

// Goods that a store gathers before

interface Gathered extends OfOrder {
  branch_id?: number;
  details: { detail_num: number; product_id: number; variant_id: number; product_name: string; variant?: string }[];
}
export const startDistributionService = mall.post<void, Gathered>('saleorder.distribution.start', {
  right: GATHER_ORDERS,
});
export const cancelDistributionService = mall.post<void, OfOrder & { detail_num: number }>(
  'saleorder.distribution.cancel',
  { right: GATHER_ORDERS },
);
export const completeDistributionService = once(
  mall.post<void, OfOrder>('saleorder.distribution.complete', { right: GATHER_ORDERS }),
  isNow(({ sale_order_state }) => sale_order_state !== 'WAIT_DISTRIBUTION'),
);
