import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import type { DocumentCheck, Verdict } from '#/documents/savedKind';
import { rateOf } from '#/services/goods/units';
import { pick } from '#/services/http/pick';
import { difference, quotient } from '#/services/numbers/round';
import { delay } from '#/services/platform/delay';
import { hasFeature } from '#/services/session/features';
import { followState, getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { ordered } from '#/trade/wholesale/booking/bookingLines';
import { BOOKING_TIME, bookingDeliveryDay, freightOf } from '#/trade/wholesale/booking/newBooking';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { findOutlets, getDealerStorehouses } from '#/trade/wholesale/portal/dealerService';
import { clientLock } from '#/trade/wholesale/portal/orderLock';
import { renewed, todaysLine } from '#/trade/wholesale/portal/todaysLines';
import { isSameGoods, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import type { OrderingTemplate } from '#/trade/wholesale/wholesaleService';

const { setOrder, clearItems } = bookingSlice.actions;

/** A client's cart: their unfinished order. */
export const cart = draftOf(bookingSlice);

// A new order

/** The end of the day on which goods that are ordered now are delivered. */
const nextDelivery = (): string => bookingDeliveryDay(getSession().setting).endOf('day').format(BOOKING_TIME);

/** For the client who is signed in now, unless another one gets it. */
function newOrder(recipient?: WholesaleOrder): WholesaleOrder {
  const { user } = getSession();
  return {
    ...bookingSlice.initialState.order,
    branchNum: user.branchNum,
    regionNum: user.branchRegionNum,
    clientFid: user.clientFid,
    clientName: user.clientName,
    orderCreator: user.userName,
    orderAuditor: user.userName,
    orderSeller: user.employeeName,
    orderSaleState: '未收货',
    deadline: nextDelivery(),
    ...(recipient && pick(recipient, ['branchNum', 'clientFid', 'clientName', 'regionNum'])),
  };
}

async function readStorehouse({ branchNum }: WholesaleOrder) {
  const [{ storehouseNum = 0, storehouseName = '' } = {}] = await getDealerStorehouses(branchNum);
  return { storehouseNum, storehouseName };
}

/** Fills in what a new order doesn't know yet: where the goods leave from, and what their delivery costs. */
async function completed(state: BookingState): Promise<BookingState> {
  const [storehouse, freight] = await Promise.all([readStorehouse(state.order), freightOf(state.order)]);
  return { ...state, ...freight, order: { ...state.order, ...storehouse } };
}

/**
 * Begins a new order for the client who is signed in now, with the choices of an empty one that the device has `kept`.
 * Nothing else of the last one stays, so that no goods are written over a saved order that the cart held.
 */
export async function beginClientOrder(kept?: WholesaleOrder): Promise<void> {
  const begun = { ...bookingSlice.initialState, order: { ...newOrder(kept), ...(kept && choicesIn(kept)) } };
  cart.set(begun);
  try {
    const state = await completed(begun);
    // The client may have put goods into it by now, or have changed once more.
    const now = cart.get().order;
    if (now.clientFid === begun.order.clientFid && now.branchNum === begun.order.branchNum) {
      const storehouse = now.storehouseNum ? {} : pick(state.order, ['storehouseNum', 'storehouseName']);
      cart.set({ ...state, order: { ...now, ...storehouse } });
    }
  } catch (error) {
    // It is asked for again before the order is sent.
    console.warn(error);
  }
}

/** A cart may have been begun days ago: its goods come today at the earliest. */
export const cartDeliveryDay = ({ deadline }: Pick<WholesaleOrder, 'deadline'>): string =>
  deadline && !dayjs(deadline).isBefore(dayjs(), 'day') ? deadline : nextDelivery();

/** Makes the order ready to be sent: it has its storehouse, its lock and a day that hasn't passed. */
export const isReady: DocumentCheck<BookingState> = async (state) => {
  await holdCart();
  const ready = state.order.storehouseNum ? state : await completed(state);
  return { doc: { ...ready, order: { ...ready.order, deadline: cartDeliveryDay(ready.order) } }, next: 'goOn' };
};

/** The back office has the order, or may have it: its save had no reply. */
const isSent = ({ orderFid, attempt }: WholesaleOrder): boolean => !!orderFid || attempt?.state === 'sent';

const isForOutlet = ({ clientFid }: WholesaleOrder): boolean => clientFid !== getSession().user.clientFid;

/**
 * Takes everything out of the cart. An order that was sent from it, or is being continued, stays as it was saved. What comes
 * next is for the client who is signed in.
 */
export async function clearCart(): Promise<void> {
  const { order } = cart.get();
  if (isSent(order) || isForOutlet(order)) await beginClientOrder();
  else cart.dispatch(clearItems());
}

/**
 * What a cart becomes once it is sent. The next order leaves from the same place; after one that was continued, or was for
 * an outlet, that is looked up anew.
 */
export function sentCart(state: BookingState): BookingState {
  const { storehouseNum, storehouseName, clientRequestTimeFoodId, orderCreateTime } = state.order;
  if (orderCreateTime || isForOutlet(state.order)) return { ...bookingSlice.initialState, order: newOrder() };
  const order = { ...newOrder(), storehouseNum, storehouseName, clientRequestTimeFoodId };
  return { ...state, scanedItem: undefined, order };
}

// A saved order that the cart continues

/** Whether the cart continues this order, which is changed there until it is sent or cleared. */
export const useIsInCart = ({ orderFid }: Pick<WholesaleOrder, 'orderFid'>): boolean =>
  useDocumentState(cart, ({ order }) => !!orderFid && order.orderFid === orderFid);

/** What the lines hold beyond those that are ordered already, which count for all lines of their goods together. */
export function linesBeyond(booked: readonly WholesaleLine[], lines: readonly WholesaleLine[]): WholesaleLine[] {
  const left = booked.map((line) => ({ ...line }));
  return lines.flatMap(({ itemPresentQty, itemPresentUseQty, itemSaleQty, bookDetailSaleUseQty, ...line }) => {
    let added = line.itemQty;
    for (const taken of left.filter((other) => isSameGoods(other, line))) {
      const part = Math.min(added, taken.itemQty);
      taken.itemQty = difference(taken.itemQty, part);
      added = difference(added, part);
    }
    return added ? ordered(line, quotient(added, rateOf(line))) : [];
  });
}

/**
 * The order that the cart continues can't be changed any more. What the client has added to the lines that stay `booked` is a
 * new order, which they look at before they send it.
 */
export async function asNewOrder(
  { order }: BookingState,
  booked: readonly WholesaleLine[],
): Promise<Verdict<BookingState>> {
  const begun = await completed({ ...bookingSlice.initialState, order: newOrder(order) });
  const details = linesBeyond(booked, order.details);
  const says = $t(
    { defaultMessage: '订单{orderFid}已不能修改，其中没有的商品留在购物车，请核对后作为新订单提交' },
    { orderFid: order.orderFid },
  );
  return { doc: { ...begun, order: { ...begun.order, ...choicesIn(order), details } }, next: 'stop', says };
}

let held: { orderFid: string; release: () => Promise<void> } | undefined;

/** Holds the lock of the order that the cart continues, until it is sent or cleared, or another order takes its place. */
export async function holdCart(): Promise<void> {
  const { orderFid } = cart.get().order;
  if (!orderFid || orderFid === held?.orderFid) return;
  const unlock = await clientLock(orderFid)();
  const stop = followState(() => {
    if (cart.get().order.orderFid !== orderFid) void lock.release();
  });
  const lock = {
    orderFid,
    release() {
      stop();
      if (held === lock) held = undefined;
      return unlock();
    },
  };
  held = lock;
}

/** Nobody can give the lock back once the user has signed out. A dead connection doesn't keep them for long. */
export const releaseCart = async (): Promise<void> => {
  await Promise.race([held?.release(), delay(2000)]);
};

// Ordering templates

const namesStorehouse = ({ bookCode }: Pick<User, 'bookCode'>): boolean =>
  hasFeature('wholesaleTemplateStorehouse', bookCode);

/** Changes the ordering template, which empties the cart: its goods may not be part of the new one. */
export async function chooseTemplate(template: OrderingTemplate): Promise<void> {
  const { order } = cart.get();
  const { clientRequestTimeFoodId, storehouseNum, storehouseName } = template;
  if (Number(order.clientRequestTimeFoodId) === clientRequestTimeFoodId) return;
  const question = $t({ defaultMessage: '更换订货模板会清空购物车，是否继续?' });
  if (order.details.length > 0 && !(await confirm(question))) return;
  await clearCart();
  const storehouse = storehouseNum && namesStorehouse(getSession().user) ? { storehouseNum, storehouseName } : {};
  cart.dispatch(setOrder({ clientRequestTimeFoodId, ...storehouse }));
  if (order.clientRequestTimeFoodId) {
    Toast.success($t({ defaultMessage: '订货模板变更，清空购物车，请继续订货' }), 1);
  }
}

// After a restart

/** A main client also orders for its outlets. */
async function isOurs({ clientFid, branchNum, orderFid }: WholesaleOrder): Promise<boolean> {
  const { user } = getSession();
  if (clientFid === user.clientFid) return branchNum === user.branchNum || !!orderFid;
  if (!clientFid || !user.mainClientFid) return false;
  const outlets = await findOutlets({ parentClient: user.mainClientFid });
  return outlets.some((outlet) => outlet.clientFid === clientFid);
}

/** The cart that the device has kept for this client, unless its order has arrived before the app could say so. */
async function keptOrder(): Promise<WholesaleOrder | undefined> {
  const { order } = cart.get();
  return order.attempt?.state !== 'saved' && (await isOurs(order)) ? order : undefined;
}

/** What the client has chosen for a new order, beside its goods. */
function choicesIn(order: WholesaleOrder): Partial<WholesaleOrder> {
  const { setting, user } = getSession();
  const { orderMemo, clientRequestTimeFoodId, storehouseNum, storehouseName } = order;
  const choices = { orderMemo, deadline: cartDeliveryDay(order) };
  if (!setting.enableWholesaleBookTemplate || !clientRequestTimeFoodId) return choices;
  const storehouse = storehouseNum && namesStorehouse(user) ? { storehouseNum, storehouseName } : {};
  return { ...choices, clientRequestTimeFoodId, ...storehouse };
}

/** What a line of a saved order keeps. Everything else comes from its goods. */
const SAVED_FIELDS = [
  'orderDetailNum',
  'detailOrdinal',
  'itemMemo',
  'itemPresentQty',
  'itemPresentUseQty',
  'itemPresentUnit',
  'itemSaleQty',
  'bookDetailSaleUseQty',
] as const;

/** A line of a saved order at today's price. */
export const reorderedLine = (line: WholesaleLine, goods: WholesaleGoods): WholesaleLine => ({
  ...todaysLine(line, goods),
  ...pick(line, SAVED_FIELDS),
});

/** The lines of a saved order at today's prices. Those whose goods aren't sold any more stay as they are. */
export const savedLines = ({ details, clientFid }: WholesaleOrder): Promise<WholesaleLine[]> =>
  renewed(details, clientFid, (line, goods) => (goods ? reorderedLine(line, goods) : line));

/** What the client has put into a new order, at today's prices. Goods that are no longer sold are left out. */
const newLines = ({ details, clientFid }: WholesaleOrder): Promise<WholesaleLine[]> =>
  renewed(
    details,
    clientFid,
    (line, goods) => goods && { ...todaysLine(line, goods), ...pick(line, ['itemMemo', 'itemImage', 'detailOrdinal']) },
  );

/** Prepares the cart of a wholesale client who signs in. What they had put into it is there again. */
export async function initDealer(): Promise<void> {
  const kept = await keptOrder();
  if (!kept?.orderFid && !kept?.details.length) {
    // No goods need today's prices, so the shelf doesn't wait.
    void beginClientOrder(kept);
    return;
  }
  // An order whose save had no reply goes out again as it was.
  if (kept.attempt?.state !== 'sent') {
    const [begun, details] = await Promise.all([
      // A saved order keeps the freight that it was charged.
      kept.orderFid ? cart.get() : completed({ ...bookingSlice.initialState, order: newOrder(kept) }),
      kept.orderFid ? savedLines(kept) : newLines(kept),
    ]);
    const order = kept.orderFid ? kept : { ...begun.order, ...choicesIn(kept) };
    cart.set({ ...begun, order: { ...order, details } });
  }
  void holdCart().catch(console.warn);
}
