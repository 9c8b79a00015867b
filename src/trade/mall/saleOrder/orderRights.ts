import { type AppRight, mallRight } from '#/services/rights/may';

export const HAND_OVER = mallRight('微商城订单-编辑');
export const REFUND_ORDERS = mallRight('退货订单-审核');
export const CANCEL_ORDERS = mallRight('微商城订单-审核');
/** The rights to gather goods or to hand them over each allow moving an order. */
export const GATHER_ORDERS = REFUND_ORDERS;
export const MOVE_ORDERS: AppRight = {
  ...HAND_OVER,
  authorities: [HAND_OVER, GATHER_ORDERS].flatMap(({ authorities }) => authorities as string),
};
