import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import type { DocumentCheck, Verdict } from '#/documents/savedKind';
import { endOfToday } from '#/services/dates/duration';
import { rateOf } from '#/services/goods/units';
import { pick } from '#/services/http/pick';
import { difference, quotient } from '#/services/numbers/round';
import { delay } from '#/services/platform/delay';
import { hasFeature } from '#/services/session/features';
import { followState, getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { ordered } from '#/trade/wholesale/booking/bookingLines';
import { freightOf } from '#/trade/wholesale/booking/newBooking';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { findOutlets, getDealerStorehouses } from '#/trade/wholesale/portal/dealerService';
import { clientLock } from '#/trade/wholesale/portal/orderLock';
import { renewed, todaysLine } from '#/trade/wholesale/portal/todaysLines';
import { isSameGoods, type WholesaleGoods, type WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import type { OrderingTemplate } from '#/trade/wholesale/wholesaleService';

const { setOrder, clearItems } = bookingSlice.actions;

/** The cart of a client, which is the unfinished order. */
export const cart = draftOf(bookingSlice);

// A new order

/** Returns a new order for the signed-in client, or for another recipient. */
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
    deadline: endOfToday(),
    ...(recipient && pick(recipient, ['branchNum', 'clientFid', 'clientName', 'regionNum'])),
  };
}

/** Returns the storehouse of an order, which an ordering template may have named. */
async function storehouseOf({ branchNum, ...order }: WholesaleOrder) {
  if (order.storehouseNum) return pick(order, ['storehouseNum', 'storehouseName']);
  const [{ storehouseNum = 0, storehouseName = '' } = {}] = await getDealerStorehouses(branchNum);
  return { storehouseNum, storehouseName };
}

/** Fills in the storehouse and the freight of a new order. */
async function completed(state: BookingState): Promise<BookingState> {
  const [storehouse, freight] = await Promise.all([storehouseOf(state.order), freightOf(state.order)]);
  return { ...state, ...freight, order: { ...state.order, ...storehouse } };
}

/**
 * Starts a new order for the signed-in client, with the choices of an empty order `kept` on the device. Everything else
 * of the last order is dropped, so that the new goods don't overwrite a saved order.
 */
export async function beginClientOrder(kept?: WholesaleOrder): Promise<void> {
  const order = { ...newOrder(kept), ...(kept && choicesIn(kept)) };
  const begun = { ...bookingSlice.initialState, order };
  cart.set(begun);
  try {
    const state = await completed(begun);
    // The client may have added goods, switched to another client or continued a saved order meanwhile.
    const now = cart.get().order;
    if (!now.orderFid && now.clientFid === order.clientFid && now.branchNum === order.branchNum) {
      const storehouse = now.storehouseNum ? {} : pick(state.order, ['storehouseNum', 'storehouseName']);
      cart.set({ ...state, order: { ...now, ...storehouse } });
    }
  } catch (error) {
    // Storehouse and freight are read again before the order is sent.
    console.warn(error);
  }
}

/** Returns the delivery day of the cart. A day in the past is replaced by today. */
export const cartDeliveryDay = (
  { deadline }: Pick<WholesaleOrder, 'deadline'>,
  today = dayjs().format('YYYY-MM-DD'),
): string => (deadline && !dayjs(deadline).isBefore(today, 'day') ? deadline : endOfToday());

/** Prepares an order for sending, with its storehouse, its lock and a delivery day that isn't in the past. */
export const isReady: DocumentCheck<BookingState> = async (state) => {
  await holdCart();
  const isComplete = state.order.storehouseNum && state.fixedFreight !== undefined;
  const ready = isComplete ? state : await completed(state);
  return { doc: { ...ready, order: { ...ready.order, deadline: cartDeliveryDay(ready.order) } }, next: 'goOn' };
};

/** Whether the back office has the order, or may have it after a save without a reply. */
const isSent = ({ orderFid, attempt }: WholesaleOrder): boolean => !!orderFid || attempt?.state === 'sent';

const isForOutlet = ({ clientFid }: WholesaleOrder): boolean => clientFid !== getSession().user.clientFid;

/**
 * Empties the cart. A saved order that the cart holds isn't changed on the back office. The next order is for the
 * signed-in client.
 */
export async function clearCart(): Promise<void> {
  const { order } = cart.get();
  if (isSent(order) || isForOutlet(order)) await beginClientOrder();
  else cart.dispatch(clearItems());
}

/**
 * Returns the cart after it was sent. The next order keeps the storehouse, except after a continued order or one for an
 * outlet.
 */
export function sentCart(state: BookingState): BookingState {
  const { storehouseNum, storehouseName, clientRequestTimeFoodId, orderCreateTime } = state.order;
  if (orderCreateTime || isForOutlet(state.order)) return { ...bookingSlice.initialState, order: newOrder() };
  const order = { ...newOrder(), storehouseNum, storehouseName, clientRequestTimeFoodId };
  return { ...state, scanedItem: undefined, order };
}

// A saved order that the cart continues

/** Whether the cart continues this order. It can only be changed there until the cart is sent or cleared. */
export const useIsInCart = ({ orderFid }: Pick<WholesaleOrder, 'orderFid'>): boolean =>
  useDocumentState(cart, ({ order }) => !!orderFid && order.orderFid === orderFid);

/** Returns the quantities of the lines that exceed the `booked` ones. All lines of a product are compared together. */
export function linesBeyond(booked: readonly WholesaleLine[], lines: readonly WholesaleLine[]): WholesaleLine[] {
  const left = booked.map((line) => ({ ...line }));
  return lines.flatMap(({ itemPresentQty, itemPresentUseQty, itemSaleQty, bookDetailSaleUseQty, ...line }) => {
    let added = line.itemQty;
    for (const taken of left.filter((other) => isSameGoods(other, line))) {
      const part = Math.min(added, taken.itemQty);
      taken.itemQty = difference(taken.itemQty, part);
      added = difference(added, part);
    }
    const rest = ordered(line, quotient(added, rateOf(line)));
    // Where only whole boxes are sold, a few pieces may be none.
    return rest.itemUseQty > 0 ? rest : [];
  });
}

/**
 * Turns the cart into a new order when the order that it continues can't be changed any more. It holds what the client
 * has added to the `booked` lines, and the client checks it before it is sent.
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

/** Locks the order that the cart continues until the cart is sent, cleared or replaced. */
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

/** Unlocks the order before the user signs out, as the lock can't be released afterwards. Waits at most two seconds. */
export const releaseCart = async (): Promise<void> => {
  await Promise.race([held?.release(), delay(2000)]);
};

// Ordering templates

const namesStorehouse = ({ bookCode }: Pick<User, 'bookCode'>): boolean =>
  hasFeature('wholesaleTemplateStorehouse', bookCode);

/** Changes the ordering template. This empties the cart, as its goods may not belong to the new template. */
export async function chooseTemplate(template: OrderingTemplate): Promise<void> {
  const { order } = cart.get();
  // Without a storehouse of its own the order gets the usual one before it is sent.
  const { clientRequestTimeFoodId, storehouseNum = 0, storehouseName = '' } = template;
  if (Number(order.clientRequestTimeFoodId) === clientRequestTimeFoodId) return;
  const question = $t({ defaultMessage: '更换订货模板会清空购物车，是否继续?' });
  if (order.details.length > 0 && !(await confirm(question))) return;
  await clearCart();
  const storehouse = namesStorehouse(getSession().user) ? { storehouseNum, storehouseName } : {};
  cart.dispatch(setOrder({ clientRequestTimeFoodId, ...storehouse }));
  if (order.clientRequestTimeFoodId) {
    Toast.success($t({ defaultMessage: '订货模板变更，清空购物车，请继续订货' }), 1);
  }
}

// After a restart

/** Whether an order belongs to the signed-in client or to one of its outlets. */
async function isOurs({ clientFid, branchNum, orderFid }: WholesaleOrder): Promise<boolean> {
  const { user } = getSession();
  if (clientFid === user.clientFid) return branchNum === user.branchNum || !!orderFid;
  if (!clientFid || !user.mainClientFid) return false;
  const outlets = await findOutlets({ parentClient: user.mainClientFid });
  return outlets.some((outlet) => outlet.clientFid === clientFid);
}

/** Returns the cart stored for this client, unless its order was already saved. */
async function keptOrder(): Promise<WholesaleOrder | undefined> {
  const { order } = cart.get();
  return order.attempt?.state !== 'saved' && (await isOurs(order)) ? order : undefined;
}

/** Returns the ordering template of an order, with its storehouse if templates name one. */
export function templateIn(order: WholesaleOrder): Partial<WholesaleOrder> {
  const { setting, user } = getSession();
  const { clientRequestTimeFoodId, storehouseNum, storehouseName } = order;
  if (!setting.enableWholesaleBookTemplate || !clientRequestTimeFoodId) return { clientRequestTimeFoodId: undefined };
  const storehouse = storehouseNum && namesStorehouse(user) ? { storehouseNum, storehouseName } : {};
  return { clientRequestTimeFoodId, ...storehouse };
}

/** Returns the client's choices for a new order, without its goods. */
const choicesIn = (order: WholesaleOrder): Partial<WholesaleOrder> => ({
  orderMemo: order.orderMemo,
  deadline: cartDeliveryDay(order),
  ...templateIn(order),
});

/** The fields that a line of a saved order keeps. All others are taken from its goods. */
const SAVED_FIELDS = [
  'orderDetailNum',
  'detailOrdinal',
  'itemMemo',
  'itemPresentQty',
  'itemPresentUseQty',
  'itemPresentUnit',
  'itemSaleQty',
  'bookDetailSaleUseQty',
  'hasTips',
] as const;

/** Returns a line of a saved order at today's price. A grade that the client can't order keeps its name and price. */
export function reorderedLine(line: WholesaleLine, goods: WholesaleGoods): WholesaleLine {
  const today = todaysLine(line, goods);
  return isSameGoods(today, line) ? { ...today, ...pick(line, SAVED_FIELDS) } : line;
}

/** Returns the lines of a saved order at today's prices. Lines whose goods are no longer sold don't change. */
export const savedLines = ({ details, clientFid }: WholesaleOrder): Promise<WholesaleLine[]> =>
  renewed(details, clientFid, (line, goods) => (goods ? reorderedLine(line, goods) : line));

/** Returns the lines of an unsaved order at today's prices, without goods that are no longer sold. */
const newLines = ({ details, clientFid }: WholesaleOrder): Promise<WholesaleLine[]> =>
  renewed(
    details,
    clientFid,
    (line, goods) =>
      goods && { ...todaysLine(line, goods), ...pick(line, ['itemMemo', 'itemImage', 'detailOrdinal', 'hasTips']) },
  );

/** Prepares the cart when a wholesale client signs in, and restores its goods. */
export async function initDealer(): Promise<void> {
  const kept = await keptOrder();
  if (!kept?.orderFid && !kept?.details.length) {
    // Without goods there are no prices to read, so the catalogue doesn't wait.
    void beginClientOrder(kept);
    return;
  }
  // An order whose save got no reply is sent again unchanged.
  if (kept.attempt?.state !== 'sent') {
    const [begun, details] = await Promise.all([
      // A saved order keeps its freight.
      kept.orderFid ? cart.get() : completed({ ...bookingSlice.initialState, order: newOrder(kept) }),
      kept.orderFid ? savedLines(kept) : newLines(kept),
    ]);
    const order = kept.orderFid ? kept : { ...begun.order, ...choicesIn(kept) };
    cart.set({ ...begun, order: { ...order, details } });
  }
  void holdCart().catch(console.warn);
}
