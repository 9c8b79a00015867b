import { isGone, once } from '#/documents/takeOnce';
import { getSession } from '#/services/session/session';
import { deleteRequestOrder, getOrderWithDetails, revokeRequestOrder } from '#/trade/requisition/requestOrderService';

export const deleteRequisition = once(deleteRequestOrder, isGone(getOrderWithDetails));

/** Takes an audited requisition back. Answers the fee document that the back office has made of it, if any. */
export const voidRequisition = once(
  (orderFid: string) => revokeRequestOrder({ operator: getSession().user.userName, orderFid }),
  async (orderFid) => !!(await getOrderWithDetails(orderFid))?.orderStateName?.endsWith('作废'),
);
