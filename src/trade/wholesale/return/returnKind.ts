import { inOrder } from '#/documents/attempt';
import type { Booked } from '#/documents/auditQuestion';
import { centerLock, type Opening } from '#/documents/openDocument';
import { pricesFit } from '#/documents/pricesFit';
import type { SavedKind } from '#/documents/savedKind';
import { readSoon, unusualIn } from '#/documents/unusual';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { isWholesaleReturnPending, WHOLESALE_RETURN_PRICE } from '#/trade/wholesale/return/returnDocument';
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
import { getSaleOrder } from '#/trade/wholesale/sale/saleService';

/** Returns the most that comes back of each product of a sale: nothing of goods that only came free is paid back. */
export const soldAmounts = ({ details }: Pick<WholesaleReturnOrder, 'details'>) =>
  details.map(({ itemNum, itemQty }) => ({ itemNum, quantity: itemQty || 0 }));

/** Returns the lines to confirm, with warnings about differences from the sale if it is known. */
async function returnedGoods({ order }: WholesaleReturnState): Promise<Booked> {
  const { details: lines, wholesaleOrderFid } = order;
  const seesMoney = may(WHOLESALE_RETURN_PRICE);
  const expected = wholesaleOrderFid ? await readSoon(getSaleOrder(wholesaleOrderFid).then(soldAmounts)) : [];
  return { lines, seesMoney, warnings: unusualIn(lines, { expected, isPriced: seesMoney }) };
}

/** How a wholesale return is saved. */
export const wholesaleReturnKind: SavedKind<WholesaleReturnState, SavedReturn> = {
  number: inOrder('wholesaleReturnFid'),
  requestId: inOrder('uuid'),
  checks: [
    pricesFit(WHOLESALE_RETURN_PRICE, ({ order }) => order.details),
    asksFirst(() => $t({ defaultMessage: '退货单' }), returnedGoods),
  ],
  send: ({ order }, { audit }) => saveWholesaleReturn(order, audit),
  numberIn: ({ orderFid }) => orderFid,
  read: async ({ order }) => ({ order: await getWholesaleReturn(order.wholesaleReturnFid) }),
  isAudited: async ({ order }) => !isWholesaleReturnPending(await getWholesaleReturn(order.wholesaleReturnFid)),
};

type Listed = Pick<WholesaleReturnOrder, 'wholesaleReturnFid'> & Partial<Pick<WholesaleReturnOrder, 'state'>>;

/** How a saved return is opened. The list has its state, so a pending return is locked before it is read. */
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
