import { waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { features } from '#/services/session/features';
import { stateOf } from '#/services/session/session';
import type { ClientRecord } from '#/services/session/user';
import { type BookingState, bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import {
  beginClientOrder,
  cart,
  chooseTemplate,
  clearCart,
  holdCart,
  initDealer,
  isReady,
  linesBeyond,
  reorderedLine,
  sentCart,
} from '#/trade/wholesale/portal/dealerCart';
import { orderIntoCart } from '#/trade/wholesale/portal/orderToCart';
import { switchClient } from '#/trade/wholesale/portal/switchClient';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { createBackOffice } from '#backoffice/backOffice';
import { answer } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { bindPlainSession } from '#test/wire';

jest.replaceProperty(features, 'wholesaleTemplateStorehouse', ['10001']);

const client = { userType: 'WHOLESALEUSER', clientFid: 'C001', bookCode: '10001', branchNum: 2 };
const ofClient = { clientFid: 'C001', branchNum: 2, orderFid: '' };

/** Restarts the app with a stored cart and signs the client in. */
async function restart(kept: Partial<WholesaleOrder>, setting: object = {}, fixedFreight = 0, more: object = {}) {
  const backOffice = createBackOffice();
  const { order } = bookingSlice.initialState;
  await renderApp('dealer/home', {
    backOffice,
    user: { ...client, ...more },
    state: { setting, wholesale: { order: { ...order, ...kept }, fixedFreight } },
  });
  const now = () => stateOf(bookingSlice).order;
  return { backOffice, now };
}
const { goods } = createBackOffice().world;
const [first, second] = goods;
const service = goods.find(({ itemName }) => itemName === '送货上门')!;
const lineOf = (itemNum: number, itemUseQty: number) =>
  ({ orderDetailNum: itemNum, itemNum, itemUseQty, itemUseRate: 1, itemUseUnit: '箱' }) as WholesaleLine;
const details = [lineOf(first!.itemNum, 80), lineOf(second!.itemNum, 1)];
const quantities = ({ details: lines }: WholesaleOrder) =>
  lines.map(({ itemNum, itemUseQty }) => [itemNum, itemUseQty]);

test('a client finds the cart again, with its remark and day, within today’s limits', async () => {
  const deadline = dayjs().add(3, 'day').format('YYYY-MM-DD 23:59:59');
  // The client has agreed to pay the usual price for what exceeds a promotion.
  const promoted = { ...lineOf(service.itemNum, 3), hasTips: true };
  const { now } = await restart(
    { ...ofClient, details: [...details, lineOf(-1, 3), promoted], orderMemo: '放后门', deadline },
    { wholesaleOrderAmountUpper: 50, wholesaleOrderAmountLower: 2 },
  );
  await initDealer();
  expect(quantities(now())).toEqual([
    [first!.itemNum, 50],
    [second!.itemNum, 2],
    [service.itemNum, 3],
  ]);
  expect(now()).toMatchObject({ clientFid: 'C001', orderMemo: '放后门', deadline });
  expect(now().details.at(-1)?.hasTips).toBe(true);
  expect(now().storehouseNum).toBeGreaterThan(0);
});

test('a day that has passed becomes today', async () => {
  const { now } = await restart({ ...ofClient, deadline: '2020-01-01 23:59:59' }, { requestTransferDay: 2 });
  await initDealer();
  expect(now().deadline).toBe(dayjs().format('YYYY-MM-DD 23:59:59'));
});

test('a saved order that the cart continues keeps the freight that it was charged', async () => {
  const [{ orderFid }] = createBackOffice().world.documents('wholesale').find({ clientFid: 'C001', limit: 1 }) as [
    { orderFid: string },
  ];
  const { now } = await restart({ ...ofClient, orderFid, details }, {}, 12);
  await initDealer();
  expect(now().orderFid).toBe(orderFid);
  expect(stateOf(bookingSlice).fixedFreight).toBe(12);
});

test('the lock of a continued order is released for the branch that took it, after the user has switched to another', async () => {
  const { backOffice } = await restart({ ...ofClient, orderFid: 'WB1', details });
  await holdCart();
  await switchClient({ clientFid: 'C003', branchNum: 3 } as ClientRecord);
  const released = () => backOffice.requests.find(({ path }) => path.endsWith('order.releaselock'))?.body;
  await waitFor(() => expect(released()).toMatchObject({ orderFid: 'WB1', user: { branchNum: 2 } }));
});

test('an order that was sent without a reply stays as it was sent', async () => {
  const attempt = { id: 'A', at: 0, audit: true, contents: 'c', state: 'sent' } as const;
  const { now } = await restart({ ...ofClient, details, attempt }, { wholesaleOrderAmountUpper: 50 });
  const before = stateOf(bookingSlice);
  await initDealer();
  expect(now()).toEqual(before.order);
});

test.each<[string, Partial<WholesaleOrder>, object, string]>([
  ['an outlet, which a main client orders for', { clientFid: 'C002' }, { mainClientFid: 'C001' }, 'C002'],
  ['the main client, for its outlet', { clientFid: 'C002' }, {}, 'C001'],
  ['another client', { clientFid: 'C003' }, { mainClientFid: 'C001' }, 'C001'],
  ['another client, which it has sent', { clientFid: 'C003', orderFid: 'WB1' }, { mainClientFid: 'C001' }, 'C001'],
])('the cart of %s', async (_, kept, more, clientFid) => {
  const user = { storedClientFid: 'C001', ...more };
  const { now } = await restart({ ...ofClient, ...kept, details, orderMemo: '放后门' }, {}, 0, user);
  await initDealer();
  const isKept = clientFid === kept.clientFid;
  expect(now()).toMatchObject({ clientFid, orderMemo: isKept ? '放后门' : '' });
  expect(now().details).toHaveLength(isKept ? details.length : 0);
  // The next order is for the client itself.
  await clearCart();
  expect(now()).toMatchObject({ clientFid: 'C001', details: [] });
});

test('goods that can’t be looked up stay in the cart', async () => {
  const { backOffice, now } = await restart({ ...ofClient, details });
  backOffice.faults.push({ path: 'item.findshort', drop: 'request' });
  await expect(initDealer()).rejects.toThrow();
  expect(quantities(now())).toEqual(quantities({ details } as WholesaleOrder));
});

test('the storehouse of an ordering template is not kept for the next one', async () => {
  const { now } = await restart({ ...ofClient, storehouseNum: 1 }, { enableWholesaleBookTemplate: true });
  await chooseTemplate({ clientRequestTimeFoodId: 1, storehouseNum: 99, storehouseName: '冷库' });
  expect(now()).toMatchObject({ clientRequestTimeFoodId: 1, storehouseNum: 99 });
  await chooseTemplate({ clientRequestTimeFoodId: 2 });
  const { doc } = (await isReady(cart.get(), { audit: false })) as { doc: BookingState };
  expect([0, 99]).not.toContain(doc.order.storehouseNum);
});

test('an order that is placed again leaves from the storehouse of its own template', async () => {
  const ofCart = { clientRequestTimeFoodId: 1, storehouseNum: 99, storehouseName: '冷库' };
  const { now } = await restart({ ...ofClient, ...ofCart }, { enableWholesaleBookTemplate: true });
  const template = { clientRequestTimeFoodId: 2, storehouseNum: 3, storehouseName: '二号仓' };
  const again = orderIntoCart({ ...now(), ...template, enableClientRequestTimeFoodId: true, details });
  await answer('请确认是否再次订货?');
  expect(await again).toBe(true);
  expect(now()).toMatchObject(template);
  expect(now().details).toHaveLength(details.length);
});

test('a saved order that the client continues at once keeps the freight that it was charged', async () => {
  await restart(ofClient);
  const isBegun = beginClientOrder();
  const { order } = cart.get();
  cart.set({ ...cart.get(), fixedFreight: 12, order: { ...order, orderFid: 'WB1' } });
  await isBegun;
  expect(cart.get().fixedFreight).toBe(12);
});

test.each([
  ['couldn’t be read at first', beginClientOrder],
  ['wasn’t read since a continued order was sent', () => cart.set(sentCart(cart.get()))],
])('freight that %s is charged, also where the template names the storehouse', async (_, begin) => {
  const { backOffice } = await restart({ ...ofClient, orderCreateTime: '2026-12-01 08:00:00' });
  const path = 'client.money.read';
  backOffice.faults.push({ path, drop: 'request' });
  await begin();
  await chooseTemplate({ clientRequestTimeFoodId: 1, storehouseNum: 99, storehouseName: '冷库' });
  backOffice.faults.splice(0, 1, { path, reply: { code: 0, result: { fixedFreight: 8, type: '' } } });
  const { doc } = (await isReady(cart.get(), { audit: false })) as { doc: BookingState };
  expect(doc).toMatchObject({ fixedFreight: 8, order: { storehouseNum: 99, storehouseName: '冷库' } });
});

test('what is ordered already counts for all lines of its goods', () => {
  const line = (itemNum: number, itemUseQty: number, itemUseRate = 1) =>
    ({ ...lineOf(itemNum, itemUseQty), itemUseRate, itemQty: itemUseQty * itemUseRate }) as WholesaleLine;
  const added = linesBeyond(
    [line(1, 2, 6), line(2, 5), line(3, 4)],
    [line(1, 9), line(1, 3, 6), line(2, 5), line(3, 2), { ...line(5, 0), itemPresentUseQty: 1 }, line(4, 1)],
  );
  expect(added.map(({ itemNum, itemUseQty, itemQty }) => [itemNum, itemUseQty, itemQty])).toEqual([
    [1, 2.5, 15],
    [4, 1, 1],
  ]);
  bindPlainSession({ setting: { wholesaleBookIntegerOnly: true } });
  expect(linesBeyond([line(1, 7)], [line(1, 1, 12)])).toEqual([]);
});

test('a grade that the seller has ordered stays that grade when a client without grades continues the order', () => {
  const grade = { ...lineOf(first!.itemNum, 2), itemGradeNum: 7, itemName: '一级', itemPrice: 9 } as WholesaleLine;
  expect(reorderedLine(grade, first!)).toEqual(grade);
  const { itemPrice, itemName } = reorderedLine({ ...grade, itemGradeNum: undefined }, first!);
  expect([itemPrice, itemName]).toEqual([first!.itemWholesalePrice, first!.itemName]);
});
