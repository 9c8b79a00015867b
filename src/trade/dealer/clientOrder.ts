import { inOrder } from '#/documents/attempt';
import type { SavedKind } from '#/documents/saveDocument';
import { getSession } from '#/services/session/session';
import { orderTotals } from '#/trade/dealer/cartMoney';
import { isReady, sentCart } from '#/trade/dealer/dealerCart';
import { asksWithMoney, fitsStockAndTemplate } from '#/trade/dealer/orderChecks';
import type { BookingState } from '#/trade/wholesale/wholesaleDrafts';
import { getWholesaleOrder, type SavedWholesaleOrder, saveOrder } from '#/trade/wholesale/wholesaleService';

/** How a client's order is saved, … */
export const clientOrderKind: SavedKind<BookingState, SavedWholesaleOrder> = {
  number: inOrder('orderFid'),
  requestId: inOrder('uuid'),
  attempt: inOrder('attempt'),
  checks: [asksWithMoney, fitsStockAndTemplate],
  send: (state, { audit }) =>
    saveOrder({ ...state.order, wholesaleBookPostFee: orderTotals(state).freight }, audit, true),
  numberIn: ({ wholesaleBookFid }) => wholesaleBookFid,
  isAudited: async ({ order }) => (await getWholesaleOrder(order.orderFid)).state.stateCode !== 1,
};
/** … and how it is sent out of the cart. */
export const cartKind: typeof clientOrderKind = {
  ...clientOrderKind,
  checks: [asksWithMoney, isReady, fitsStockAndTemplate],
  cleared: sentCart,
};

/** Some account sets audit what their clients order at once. */
export const auditsAtOnce = (): boolean => getSession().user.wholesaleBookDefaultState === '审核';
