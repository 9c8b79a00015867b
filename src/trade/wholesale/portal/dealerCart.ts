import AsyncStorage from '@react-native-async-storage/async-storage';
import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import type { Check } from '#/documents/saveDocument';
import { pick } from '#/services/http/pick';
import { wholesaleTemplateStorehouseBookCodes } from '#/services/platform/bookLists';
import { delay } from '#/services/platform/runtime';
import { followState, getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { type BookingState, wholesaleSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { getDealerStorehouses } from '#/trade/wholesale/portal/dealerService';
import { clientLock } from '#/trade/wholesale/portal/orderLock';
import { renewed, todaysLine } from '#/trade/wholesale/portal/todaysLines';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleClientMoney, type OrderingTemplate } from '#/trade/wholesale/wholesaleService';

const CART = 'wholesaleUserCart';
const TEMPLATE = 'wholesaleTemplate';
const { setOrder, clearItems } = wholesaleSlice.actions;

/** A client's cart: their unfinished order. */
export const cart = draftOf(wholesaleSlice);

// A new order

export const endOfToday = (): string => dayjs().endOf('day').format('YYYY-MM-DD HH:mm:ss');

/** For the client who is signed in now. */
function newOrder(): WholesaleOrder {
  const { user } = getSession();
  return {
    orderFid: '',
    branchNum: user.branchNum,
    orderCreator: user.userName,
    orderAuditor: user.userName,
    orderCreateTime: '',
    orderAuditTime: '',
    orderSeller: user.employeeName,
    storehouseNum: 0,
    storehouseName: '',
    clientFid: user.clientFid,
    clientName: user.clientName,
    orderMemo: '',
    deadline: endOfToday(),
    orderSaleState: '未收货',
    state: { stateCode: 1, stateName: '制单' },
    regionNum: user.branchRegionNum,
    details: [],
  };
}

export async function readFreight() {
  const { setting, user } = getSession();
  if (setting.mallOrderEnableLogisticsFreight) return { fixedFreight: 0, feeType: '' };
  const money = await getWholesaleClientMoney({ branchNum: user.branchNum, clientFid: user.clientFid });
  return { fixedFreight: money?.fixedFreight ?? 0, feeType: money?.type ?? '' };
}

async function readStorehouse() {
  const [{ storehouseNum = 0, storehouseName = '' } = {}] = await getDealerStorehouses();
  return { storehouseNum, storehouseName };
}

/** Fills in what a new order doesn't know yet: where the goods leave from, and what their delivery costs. */
async function completed(state: BookingState): Promise<BookingState> {
  const [storehouse, freight] = await Promise.all([readStorehouse(), readFreight()]);
  return { ...state, ...freight, order: { ...state.order, ...storehouse } };
}

/**
 * Begins a new order for the client who is signed in now. Nothing of the last one stays, so that no goods are written
 * over a saved order that the cart held.
 */
export async function beginClientOrder(): Promise<void> {
  const begun = { ...wholesaleSlice.initialState, order: newOrder() };
  cart.set(begun);
  try {
    const state = await completed(begun);
    // Goods may lie in it by now, and the client may have changed once more.
    const { details, clientFid, branchNum } = cart.get().order;
    if (clientFid === begun.order.clientFid && branchNum === begun.order.branchNum) {
      cart.set({ ...state, order: { ...state.order, details } });
    }
  } catch (error) {
    // It is asked for again before the order is sent.
    console.warn(error);
  }
}

/** A cart may have been begun before midnight: its goods come today at the earliest. */
export const cartDeliveryDay = ({ deadline }: Pick<WholesaleOrder, 'deadline'>): string =>
  deadline && !dayjs(deadline).isBefore(dayjs(), 'day') ? deadline : endOfToday();

/** Makes the order ready to be sent: it has its storehouse, its lock and a day that hasn't passed. */
export const isReady: Check<BookingState> = async (state) => {
  await holdCart();
  const ready = state.order.storehouseNum ? state : await completed(state);
  return { doc: { ...ready, order: { ...ready.order, deadline: cartDeliveryDay(ready.order) } }, next: 'goOn' };
};

/** The back office has the order, or may have it: its save had no reply. */
const isSent = ({ orderFid, attempt }: WholesaleOrder): boolean => !!orderFid || attempt?.state === 'sent';

/** Takes everything out of the cart. An order that was sent from it, or is being continued, stays as it was saved. */
export const clearCart = async (): Promise<void> =>
  isSent(cart.get().order) ? beginClientOrder() : cart.dispatch(clearItems());

/**
 * What a cart becomes once it is sent. The next order is for the same client and leaves from the same place; after a saved
 * order that was continued all of that is looked up anew.
 */
export function sentCart(state: BookingState): BookingState {
  const { storehouseNum, storehouseName, clientRequestTimeFoodId, orderCreateTime } = state.order;
  if (orderCreateTime) return { ...wholesaleSlice.initialState, order: newOrder() };
  const order = { ...newOrder(), storehouseNum, storehouseName, clientRequestTimeFoodId };
  return { ...state, scanedItem: undefined, order };
}

// A saved order that the cart continues

/** Whether the cart continues this order, which is changed there until it is sent or cleared. */
export const useIsInCart = ({ orderFid }: Pick<WholesaleOrder, 'orderFid'>): boolean =>
  useDocumentState(cart, ({ order }) => !!orderFid && order.orderFid === orderFid);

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
  wholesaleTemplateStorehouseBookCodes.includes(bookCode);

/** Another ordering template empties the cart: its goods may not be part of the template. */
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

// On the device

const STORED_FIELDS = [
  'itemNum',
  'itemUseQty',
  'itemUseRate',
  'itemUseUnit',
  'itemMemo',
  'itemImage',
  'itemGradeNum',
] as const;
type StoredLine = Pick<WholesaleLine, (typeof STORED_FIELDS)[number]>;

/** The ordering template that the client has chosen, which may name a storehouse. */
interface StoredTemplate {
  clientRequestTimeFoodId?: string;
  storehouseNum?: number;
  storehouseName?: string;
}

/** What the device has kept; nothing where it can't be read. */
async function stored<Value>(key: string): Promise<Value | undefined> {
  try {
    const text = await AsyncStorage.getItem(key);
    return text ? JSON.parse(text) : undefined;
  } catch (error) {
    console.warn(error);
    return undefined;
  }
}

async function readTemplate(): Promise<StoredTemplate> {
  const { setting, user } = getSession();
  const template = setting.enableWholesaleBookTemplate ? await stored<StoredTemplate>(TEMPLATE) : undefined;
  if (!template) return {};
  return namesStorehouse(user) ? template : { clientRequestTimeFoodId: template.clientRequestTimeFoodId };
}

/** The order that the device has kept: a saved one that the cart continues, or one whose save had no reply. */
function begunOrder(): WholesaleOrder | undefined {
  const { order } = cart.get();
  const { clientFid, branchNum, mainClientFid } = getSession().user;
  const isOurs =
    (order.clientFid === clientFid && order.branchNum === branchNum) || (!!mainClientFid && order.orderFid);
  return isOurs && isSent(order) ? order : undefined;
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

/** Prepares the cart of a wholesale client who signs in, and brings back what they had put into it. */
export async function initDealer(): Promise<void> {
  const [storehouse, freight, template] = await Promise.all([readStorehouse(), readFreight(), readTemplate()]);
  const begun = begunOrder();
  // The order has arrived, and the app was closed before it could say so.
  const hasArrived = begun?.attempt?.state === 'saved';
  const order = begun && !hasArrived ? begun : { ...newOrder(), ...storehouse, ...template };
  cart.set({ ...wholesaleSlice.initialState, ...freight, order });
  const details = begun ? await savedLines(order) : await keptLines();
  if (details.length > 0) cart.dispatch(setOrder({ details }));
  void holdCart().catch(console.warn);
}

/** What the client had put into a new order, at today's prices. Goods that are no longer sold are left out. */
async function keptLines(): Promise<WholesaleLine[]> {
  const lines = await stored<StoredLine[]>(CART);
  if (!Array.isArray(lines)) return [];
  return renewed(
    lines,
    getSession().user.clientFid,
    (line, goods) => goods && { ...todaysLine(line, goods), ...pick(line, ['itemMemo', 'itemImage']) },
  );
}

let latest: WholesaleOrder | undefined;

/** Keeps the cart on the device a moment after it has changed. Of several changes the last one is written. */
export async function storageCart(order: WholesaleOrder): Promise<void> {
  const { setting, user } = getSession();
  latest = order;
  await delay(500);
  // Nothing is left for the next user after a sign-out.
  if (latest !== order || getSession().user.clientFid !== user.clientFid) return;
  try {
    const { details, orderFid, clientRequestTimeFoodId, storehouseNum, storehouseName } = order;
    // A saved order is kept with its number elsewhere. As a new one it would be ordered twice.
    const lines = orderFid ? [] : details.map((line: WholesaleLine) => pick(line, STORED_FIELDS));
    await AsyncStorage.setItem(CART, JSON.stringify(lines));
    if (!setting.enableWholesaleBookTemplate) return;
    const template = { clientRequestTimeFoodId: String(clientRequestTimeFoodId), storehouseNum, storehouseName };
    await AsyncStorage.setItem(TEMPLATE, clientRequestTimeFoodId ? JSON.stringify(template) : '');
  } catch (error) {
    console.warn(error);
  }
}
