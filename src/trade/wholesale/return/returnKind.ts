import { inOrder } from '#/documents/attempt';
import { centerLock, type Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/saveDocument';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { $t } from '#/services/text/intl';
import { isWholesaleReturnPending } from '#/trade/wholesale/return/returnDocument';
import {
  getWholesaleReturn,
  type SavedReturn,
  saveWholesaleReturn,
} from '#/trade/wholesale/return/wholesaleBackService';
import {
  type WholesaleReturnOrder,
  type WholesaleReturnState,
  wholesaleBackSlice,
} from '#/trade/wholesale/return/wholesaleReturn';

/** How a wholesale return is saved. */
export const wholesaleReturnKind: SavedKind<WholesaleReturnState, SavedReturn> = {
  number: inOrder('wholesaleReturnFid'),
  requestId: inOrder('uuid'),
  checks: [asksFirst(() => $t({ defaultMessage: '退货单' }))],
  send: ({ order }, { audit }) => saveWholesaleReturn(order, audit),
  numberIn: ({ orderFid }) => orderFid,
  isAudited: async ({ order }) => !isWholesaleReturnPending(await getWholesaleReturn(order.wholesaleReturnFid)),
};

type Listed = Pick<WholesaleReturnOrder, 'wholesaleReturnFid'> & Partial<Pick<WholesaleReturnOrder, 'state'>>;

/** How a saved return is opened. A list knows whether it waits, so that it is locked before it is read. */
export const wholesaleReturnOpening = ({
  wholesaleReturnFid: number,
  state,
}: Listed): Opening<WholesaleReturnState> => ({
  slice: wholesaleBackSlice,
  key: number,
  read: async () => ({ order: await getWholesaleReturn(number) }),
  lock: centerLock('批发退货单', number),
  isEditable: ({ order }) => isWholesaleReturnPending(order),
  wasEditable: state && isWholesaleReturnPending({ state }),
});
