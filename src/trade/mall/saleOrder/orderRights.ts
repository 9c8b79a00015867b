import { mallRight } from '#/services/rights/may';

export const HAND_OVER = mallRight('微商城订单-编辑');
export const REFUND_ORDERS = mallRight('退货订单-审核');
export const CANCEL_ORDERS = mallRight('微商城订单-审核');
