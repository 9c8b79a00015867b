import { inOrder } from '#/documents/attempt';
import type { Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/saveDocument';
import { getSession } from '#/services/session/session';
import { isBookingVoid } from '#/trade/wholesale/booking/booking';
import { type BookingState, wholesaleSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { orderTotals } from '#/trade/wholesale/portal/cartMoney';
import { isReady, sentCart } from '#/trade/wholesale/portal/dealerCart';
import { asksToSave, asksWithOrderMoney, fitsStockAndTemplate } from '#/trade/wholesale/portal/orderChecks';
import { clientLock } from '#/trade/wholesale/portal/orderLock';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder, type SavedWholesaleOrder, saveWholesaleBooking } from '#/trade/wholesale/wholesaleService';

/** How a client's order is saved, … */
export const clientOrderKind: SavedKind<BookingState, SavedWholesaleOrder> = {
  number: inOrder('orderFid'),
  requestId: inOrder('uuid'),
  attempt: inOrder('attempt'),
  checks: [asksToSave, fitsStockAndTemplate],
  send: (state, { audit }) =>
    saveWholesaleBooking({ ...state.order, wholesaleBookPostFee: orderTotals(state).freight }, audit, true),
  numberIn: ({ wholesaleBookFid }) => wholesaleBookFid,
  isAudited: async ({ order }) => (await getWholesaleOrder(order.orderFid)).state.stateCode !== 1,
};
/** … and how it is sent out of the cart. */
export const cartKind: typeof clientOrderKind = {
  ...clientOrderKind,
  checks: [asksWithOrderMoney, isReady, fitsStockAndTemplate],
  cleared: sentCart,
};

/** Some account sets audit what their clients order at once. */
export const auditsAtOnce = (): boolean => getSession().user.wholesaleBookDefaultState === '审核';

type State = Pick<WholesaleOrder, 'state'>;
export const isClientOrderPending = ({ state }: State): boolean => state.stateCode <= 1;
/** Nothing is owed for it any more. */
export const isClientOrderSettled = (order: State & Pick<WholesaleOrder, 'wholesaleBookSettlementState'>): boolean =>
  order.wholesaleBookSettlementState === 2 || isBookingVoid(order);

type Listed = Pick<WholesaleOrder, 'orderFid'> & Partial<Pick<WholesaleOrder, 'wholesaleBookSettlementState'>>;

/** How a client opens an order of its own. Only its list knows whether it is settled. */
export const clientOrderOpening = ({ orderFid, wholesaleBookSettlementState }: Listed): Opening<BookingState> => ({
  slice: wholesaleSlice,
  key: orderFid,
  async read() {
    const order = await getWholesaleOrder(orderFid);
    const { wholesaleBookPostFee, wholesaleBookFeeType } = order;
    return {
      ...wholesaleSlice.initialState,
      order: { ...order, orderMemo: order.orderMemo ?? '', wholesaleBookSettlementState },
      fixedFreight: wholesaleBookPostFee ?? 0,
      feeType: wholesaleBookFeeType ?? '',
    };
  },
  lock: clientLock(orderFid),
  wasEditable: true,
});
