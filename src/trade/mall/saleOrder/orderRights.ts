import { type AppRight, mallRight } from '#/services/rights/may';

export const HAND_OVER = mallRight('微商城订单-编辑');
export const REFUND_ORDERS = mallRight('退货订单-审核');
export const CANCEL_ORDERS = mallRight('微商城订单-审核');
/** Whoever gathers the goods of an order may move it, as may those who hand it over. */
export const GATHER_ORDERS = REFUND_ORDERS;
export const MOVE_ORDERS: AppRight = {
  ...HAND_OVER,
  authorities: [HAND_OVER, GATHER_ORDERS].flatMap(({ authorities }) => authorities as string),
};
