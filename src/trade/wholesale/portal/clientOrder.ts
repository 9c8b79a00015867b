import { inOrder } from '#/documents/attempt';
import { markStored, type Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { timesSince } from '#/services/dates/daysAround';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { findPaymentOf, tellUnpaid } from '#/trade/payment/openPayment';
import { type Booking, isBookingVoid } from '#/trade/wholesale/booking/booking';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { orderTotals } from '#/trade/wholesale/portal/cartMoney';
import { followsSeller } from '#/trade/wholesale/portal/continuedOrder';
import { isReady, sentCart } from '#/trade/wholesale/portal/dealerCart';
import { asksToSave, asksWithOrderMoney, fitsStockAndTemplate } from '#/trade/wholesale/portal/orderChecks';
import { clientLock } from '#/trade/wholesale/portal/orderLock';
import { resultOf } from '#/trade/wholesale/portal/orderResult';
import { quantityByGoods } from '#/trade/wholesale/quantityByGoods';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import {
  bookingNumberIn,
  getWholesaleOrder,
  getWholesaleOrders,
  type SavedWholesaleOrder,
  saveWholesaleBooking,
} from '#/trade/wholesale/wholesaleService';

/** How a client's order is saved. */
export const clientOrderKind: SavedKind<BookingState, SavedWholesaleOrder> = {
  number: inOrder('orderFid'),
  requestId: inOrder('uuid'),
  checks: [asksToSave, fitsStockAndTemplate],
  send: (state, { audit }) =>
    saveWholesaleBooking({ ...state.order, wholesaleBookPostFee: orderTotals(state).freight }, audit, true),
  numberIn: bookingNumberIn,
  async recall(orderFid, { order }) {
    const state = await readSettlementState({ ...order, orderFid });
    const fundPaymentId = state === 1 ? await findPaymentOf(orderFid) : undefined;
    return fundPaymentId ? { orderFid, fundPaymentId } : undefined;
  },
  onLeft(saved) {
    const isUnpaid = !!saved.reply?.fundPaymentId;
    if (isUnpaid) void tellUnpaid(() => navigate('dealer/result', resultOf(saved)));
    return isUnpaid;
  },
  read: async ({ order }) => stateOf(await getWholesaleOrder(order.orderFid)),
  isAudited: async ({ order }) => (await getWholesaleOrder(order.orderFid)).state.stateCode !== 1,
};
/** How an order is sent from a client's cart. */
export const cartKind: typeof clientOrderKind = {
  ...clientOrderKind,
  // The seller may change the order while the question is open, so `followsSeller` runs after it.
  checks: [isReady, asksWithOrderMoney, followsSeller, fitsStockAndTemplate],
  cleared: sentCart,
};

/** Whether the account set audits clients' orders as soon as they are sent. */
export const auditsAtOnce = (): boolean => getSession().user.wholesaleBookDefaultState === '审核';

type State = Pick<WholesaleOrder, 'state'>;
export const isClientOrderPending = ({ state }: State): boolean => state.stateCode <= 1;

/** Whether nothing is owed for the order. */
export const isClientOrderSettled = (order: State & Pick<WholesaleOrder, 'wholesaleBookSettlementState'>): boolean =>
  isBookingVoid(order) || order.wholesaleBookSettlementState === 2;

/** Reads the state of settlement from the list of orders, as no other request returns it. */
async function readSettlementState({
  orderFid,
  clientFid,
  orderCreateTime,
}: Pick<WholesaleOrder, 'orderFid' | 'clientFid' | 'orderCreateTime'>) {
  const found = await getWholesaleOrders({
    orderFid,
    clientFid,
    dateType: '制单时间',
    ...timesSince(orderCreateTime),
    ...paging(1, 10),
  });
  return found.find((order) => order.orderFid === orderFid)?.wholesaleBookSettlementState;
}

const stateOf = (order: WholesaleOrder): BookingState => ({
  ...bookingSlice.initialState,
  wholesaleQty: quantityByGoods(order.details),
  order: { ...order, orderMemo: order.orderMemo ?? '' },
  fixedFreight: order.wholesaleBookPostFee ?? 0,
  feeType: order.wholesaleBookFeeType ?? '',
});

type Listed = Pick<WholesaleOrder, 'orderFid'> & Partial<State>;

/** How a client opens one of its orders. Without a state from a list the order counts as pending. */
export const clientOrderOpening = ({ orderFid, state }: Listed): Opening<BookingState> => ({
  slice: bookingSlice,
  key: orderFid,
  async read() {
    const order = await getWholesaleOrder(orderFid);
    const wholesaleBookSettlementState = await readSettlementState(order).catch(() => undefined);
    return stateOf({ ...order, wholesaleBookSettlementState });
  },
  lock: clientLock(orderFid),
  isEditable: ({ order }) => isClientOrderPending(order),
  wasEditable: !state || isClientOrderPending({ state }),
});

/** Reads the order again, for example after it was paid. */
export async function renewClientOrder(booking: Booking): Promise<void> {
  booking.set(await clientOrderOpening({ orderFid: booking.get().order.orderFid }).read());
  markStored(booking);
}
