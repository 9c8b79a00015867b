import { by, draftLines } from '#/documents/draftLines';
import type { Attempt } from '#/services/documents/orderFields';
import { defineSlice } from '#/services/session/slice';
import { claimSlice } from '#/trade/wholesale/claim/claimDraft';
import type { AnsweredLine, AnsweredOrder } from '#/trade/wholesale/claim/whsInnerOrderService';

export interface AnswerState {
  order: AnsweredOrder;
  attempt?: Attempt;
  /** The storehouse for the approved goods, chosen with the answer. */
  storehouseNum?: number;
}

const lines = draftLines<AnswerState, AnsweredLine>({
  lines: ({ order }) => order.whsInnerOrderDetails,
  same: by('innerOrderDetailNum'),
  merge: true,
  isEmpty: ({ innerOrderDetailUseQty, innerOrderDetailPresentUseQty = 0 }) =>
    !(innerOrderDetailUseQty > 0 || innerOrderDetailPresentUseQty > 0),
});

/** An application with all fields of the service, so that an answer doesn't lose any of them. */
export const answerSlice = defineSlice({
  key: 'wholesaleInnerAnswer',
  initialState: { order: { ...claimSlice.initialState.order, whsInnerOrderDetails: [] } } as AnswerState,
  reducers: { setItem: lines.setItem },
});
