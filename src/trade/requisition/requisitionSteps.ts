import { confirm } from '#/components/overlay/ask';
import type { Step } from '#/documents/steps';
import { isGone, once } from '#/documents/takeOnce';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { nextRequestStep } from '#/trade/requisition/dayState';
import {
  deleteRequestOrder,
  getOrderWithDetails,
  type ListedRequisition,
  revokeRequestOrder,
} from '#/trade/requisition/requestOrderService';

export const deleteRequisition = once(deleteRequestOrder, isGone(getOrderWithDetails));

/** Revokes an audited requisition. Returns the fee document that the back office has created, if there is one. */
export const voidRequisition = once(
  (orderFid: string) => revokeRequestOrder({ operator: getSession().user.userName, orderFid }),
  async (orderFid) => !!(await getOrderWithDetails(orderFid))?.orderStateName?.endsWith('作废'),
);

type SavedOrder = Pick<ListedRequisition, 'orderFid' | 'orderState' | 'requestOrderTransferState' | 'inDate'>;

/** Returns the steps that end a saved requisition. `done` shows the result. */
export function endingSteps(done: (title: string, message?: string) => void): Step<SavedOrder>[] {
  const remove: Step<SavedOrder> = {
    text: $t({ defaultMessage: '删除' }),
    isOffered: (order) => nextRequestStep(order) === 'decide' && may('要货单删除'),
    checks: [
      () => confirm($t({ defaultMessage: '请确认是否删除当前要货单?' }), { title: $t({ defaultMessage: '删除' }) }),
    ],
    act: ({ orderFid }) => deleteRequisition(orderFid),
    after: () => done($t({ defaultMessage: '删除成功' })),
  };
  const revoke: Step<SavedOrder, Awaited<ReturnType<typeof voidRequisition>>> = {
    text: $t({ defaultMessage: '作废' }),
    isOffered: (order) => nextRequestStep(order) === 'revoke' && may('要货单作废'),
    checks: [
      () => confirm($t({ defaultMessage: '请确认是否作废当前要货单?' }), { title: $t({ defaultMessage: '作废' }) }),
    ],
    act: ({ orderFid }) => voidRequisition(orderFid),
    after: (_, reply) => {
      const number = reply?.otherInoutRefBillNo;
      const message = number && $t({ defaultMessage: '作废成功，自动生成费用单{number}' }, { number });
      done($t({ defaultMessage: '作废成功' }), message || undefined);
    },
  };
  return [remove, revoke];
}
