import { screen, waitFor } from '@testing-library/react';
import { lineAgain } from '#/screens/whs/wholesale-orders/orderAgain';
import { settingSlice } from '#/services/session/setting';
import { againProblem } from '#/trade/wholesale/booking/linesAgain';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { bindPlainSession } from '#test/wire';

const privileges = ['订货价查询', '订货价编辑', '库存查询', '批发订单中止', '批发订单制单', '批发订单审核'];
const staff = { branchNum: 2, privileges };
const unfinished = { details: [{ orderDetailNum: 1, itemNum: 7, itemName: '半张单' }] };

async function openList(setting: object = {}, reader = staff, orderState = '制单') {
  const backOffice = createBackOffice();
  const { store } = await renderApp('whs/wholesale-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: reader,
    state: { setting, wholesale: { order: unfinished as never } },
    params: { dateType: 3, orderState },
  });
  await user.click((await screen.findAllByRole('button', { name: /^WB\d{10}(?!\s*已结算)/ }))[0]!);
  await arriveAt('whs/wholesale-orders/order');
  const orders = backOffice.world.documents('wholesale');
  const [waiting] = orders.find({ orderState: 1 });
  return { backOffice, store, orders, number: waiting!.orderFid as string };
}

test('a pending order is audited under its lock, and the unfinished one stays', async () => {
  const { store, orders, number } = await openList();
  await press('审核');
  await answer('请确认是否审核批发订单?');
  await arriveAt('common/result');
  expect(orders.read(number)).toMatchObject({ orderState: 3, orderAuditor: '陈晨' });
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(store.getState().wholesale.order.details).toMatchObject([{ itemName: '半张单' }]);
});

test('what the client has changed meanwhile is seen before an order is audited', async () => {
  const { orders, number } = await openList();
  const [first, ...others] = orders.read(number).details;
  orders.note(number, { orderPayMoney: 5, details: [{ ...first, bookDetailMemo: '要熟一点的' }, ...others] });
  await press('审核');
  await answer('请确认是否审核批发订单?');
  await answer('单据已在别处修改，请核对后再提交');
  expect(orders.read(number).orderState).toBe(1);
  await press('审核');
  await screen.findByText('付款金额：¥5.00');
  await answer('请确认是否审核批发订单?');
  await arriveAt('common/result');
});

test('whoever deletes a paid order reads what was paid', async () => {
  const { orders, number } = await openList();
  orders.note(number, { orderPayMoney: 492.4 });
  await press('功能');
  await user.click(await screen.findByRole('menuitem', { name: '删除' }));
  await screen.findByText('该订单已付款¥492.40');
  await answer('请确认是否删除当前订单?');
  await arriveAt('common/result');
  expect(() => orders.read(number)).toThrow();
});

test('a payment that a colleague has confirmed meanwhile keeps that name', async () => {
  const { orders } = await openList({ wholesaleBookEnablePayConfirm: true }, staff, '审核');
  const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
  orders.note(number, { orderEnablePayConfirm: true, orderPayer: '赵燕' });
  await press('功能');
  await press('付款确认');
  await answer('请确认客户是否已付款?');
  await answer('状态已改变，请核对后再操作');
  expect(orders.read(number).orderPayer).toBe('赵燕');
});

test('who may only look at orders changes none', async () => {
  await openList({}, { branchNum: 2, privileges: ['库存查询'] });
  await screen.findByText('付款信息');
  expect(screen.queryByRole('button', { name: /^(保存|审核|删除)$/ })).toBeNull();
  await press('功能');
  await screen.findByText('附加备注');
  expect(screen.queryByText(/^(删除|继续添加|作废)$/)).toBeNull();
  // The row hides the payment, and can't be pressed.
  expect(screen.queryByRole('button', { name: /^付款信息/ })).toBeNull();
});

test('who may audit an order and not make any sees its payment, and can’t change it', async () => {
  await openList({}, { branchNum: 2, privileges: ['订货价查询', '批发订单审核'] });
  await press('付款信息');
  await arriveAt('whs/wholesale/pay');
  expect((await screen.findByLabelText<HTMLInputElement>('付款金额(¥)')).readOnly).toBe(true);
  expect(screen.queryByText('确定')).toBeNull();
});

test('an audit without a reply shows in the list', async () => {
  const { backOffice, number } = await openList();
  backOffice.faults.push({ path: 'wholesalebook.saveoraudit', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否审核批发订单?');
  await answer(/可能已提交/);
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt('whs/wholesale-orders/orders');
  // The list only shows waiting orders.
  await waitFor(() => expect(screen.queryByText(number)).toBeNull());
});

test('a line that is confirmed as it was leaves nothing to ask about', async () => {
  const { orders, number } = await openList();
  await press(orders.read(number).details[0].itemName);
  await arriveAt('whs/wholesale/detail');
  await press('确定');
  await arriveAt('whs/wholesale-orders/order');
  await pressButton('返回');
  await arriveAt('whs/wholesale-orders/orders');
});

test('an order is placed again after a question about the unfinished one', async () => {
  const { store } = await openList();
  await press('功能');
  await press('再次订货');
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('whs/wholesale/goods');
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(1));
  const { order } = store.getState().wholesale;
  expect(order).toMatchObject({ orderFid: '', orderMemo: '', state: { stateCode: 1 } });
  expect(order.details.length).toBeGreaterThan(0);
});

test('lines are ordered again within the bounds of today, at the price that they had', () => {
  const setting = { ...settingSlice.initialState, wholesaleOrderAmountLower: 5, wholesaleOrderAmountUpper: 50 };
  bindPlainSession({ setting });
  const line = { itemUseQty: 3, itemUseRate: 2, itemPrice: 1.5, itemMemo: '要熟的', itemSaleQty: 4 } as WholesaleLine;
  expect(lineAgain(line)).toEqual({
    itemUseQty: 5,
    itemQty: 10,
    itemUseRate: 2,
    itemPrice: 1.5,
    itemUsePrice: 3,
    itemMoney: 15,
    itemMemo: '',
  });
  expect(lineAgain({ ...line, itemUseQty: 80 }).itemUseQty).toBe(50);
  expect(lineAgain({ ...line, itemUseQty: 0, itemPresentUseQty: 1 }).itemUseQty).toBe(0);
  // Goods with limits of their own don't have those of the account set.
  const limited = { itemWholesaleLowerLimit: 2, itemWholesaleUpperLimit: 200 } as WholesaleGoods;
  expect([3, 80].map((itemUseQty) => lineAgain({ ...line, itemUseQty }, limited).itemUseQty)).toEqual([3, 80]);

  const templated = { ...setting, enableWholesaleBookTemplate: true };
  const order = { details: [line] } as WholesaleOrder;
  expect(againProblem({ ...order, details: [] }, setting)).toBe('订单商品不允许再次订货');
  expect(againProblem(order, templated)).toBe('该订单无关联批发模板，请选择模板后订货');
  expect(againProblem({ ...order, clientRequestTimeFoodId: 1 }, templated)).toBe(
    '该订单批发模板停用，请选择模板后订货',
  );
  expect(againProblem(order, setting)).toBeUndefined();
});

test('an order that a colleague holds stays closed', async () => {
  const backOffice = createBackOffice();
  const [centres] = backOffice.world.documents('wholesale').find({ orderState: 1, branchNum: 2 });
  const number = centres!.orderFid as string;
  backOffice.world.locks.set(`批发订单/${number}`, '小王');
  await renderApp('whs/wholesale-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: staff,
    params: { dateType: 3, orderState: '制单' },
  });
  await press(number);
  await answer(`用户小王正在操作单据'${number}'`);
  expect(shownRoute()).toBe('whs/wholesale-orders/orders');
});
