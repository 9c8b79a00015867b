import { deleteOnce, takeOnce } from '#/documents/takeOnce';
import { getSession } from '#/services/session/session';
import { deleteRequestOrder, getOrderWithDetails, revokeRequestOrder } from '#/trade/request/requestOrderService';

export const deleteRequisition = (orderFid: string): Promise<void> =>
  deleteOnce(deleteRequestOrder(orderFid), () => getOrderWithDetails(orderFid));

/** Takes an audited requisition back. Answers the fee document that the back office has made of it, if any. */
export const voidRequisition = (orderFid: string) =>
  takeOnce(
    revokeRequestOrder({ operator: getSession().user.userName, orderFid }),
    async () => !!(await getOrderWithDetails(orderFid))?.orderStateName?.endsWith('作废'),
  );
