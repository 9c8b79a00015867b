import { screen, waitFor } from '@testing-library/react';
import { deliveryOf } from '#/screens/dealer/DeliveredBookingLine';
import { type ListedOrder, moneyOfListed, type OrderKind, orderLists } from '#/screens/dealer/orderLists';
import { changeLine } from '#/services/documents/changeLine';
import { orderGoods } from '#/trade/wholesale/booking/booking';
import { cart } from '#/trade/wholesale/portal/dealerCart';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { milkOf } from '#test/tradeOffice';

const client = {
  userType: 'WHOLESALEUSER',
  clientFid: 'C001',
  clientName: '李记餐饮',
  mainClientFid: 'C001',
  storedClientFid: 'C001',
  branchNum: 2,
  privileges: ['订货价查询', '库存查询'],
};
const inCart = {
  orderDetailNum: 1,
  itemNum: 1013,
  itemName: '鸭梨大果',
  itemUseQty: 1,
  itemUseRate: 10,
  itemUsePrice: 5,
};

/** Opens the newest pending order of the client while the cart holds goods. */
async function openOrder(state: string, cart: object = {}) {
  const backOffice = createBackOffice();
  const app = await renderApp('dealer/home', {
    backOffice,
    user: client,
    params: { tab: 'dealer/orders' },
    state: { wholesale: { order: { clientFid: 'C001', branchNum: 2, details: [inCart], ...cart } as never } },
  });
  await user.click((await screen.findAllByText(state))[0]!);
  await arriveAt('dealer/order');
  const locks = () =>
    backOffice.requests
      .filter(({ path }) => /order\.(lock|releaselock)$/.test(path))
      .map(({ path }) => path.split('.').at(-1));
  const order = () => app.store.getState().wholesale.order;
  return { ...app, backOffice, locks, order };
}

test('an order is continued in the cart after a question, and locked until the cart is cleared', async () => {
  const { locks, order } = await openOrder('待审核');
  await press('功能');
  await press('继续添加');
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('dealer/home');
  const { orderFid } = order();
  expect(orderFid).toMatch(/^WB/);
  expect(order().details.map(({ itemNum }) => itemNum)).not.toContain(inCart.itemNum);

  // The screen leads back to the cart, as changes in both places would overwrite each other.
  await press('订单');
  await press(orderFid);
  await arriveAt('dealer/order');
  expect(screen.queryByRole('button', { name: '保存' })).toBeNull();
  await pressButton('继续修改');
  await arriveAt('dealer/home');
  expect(await screen.findByText(`正在修改订单 ${orderFid}，商品按今天的价格，提交后生效`)).toBeTruthy();
  expect(locks()).toEqual(['lock']);
  await pressButton('清空');
  await answer('是否清空购物车?');
  await waitFor(() => expect(locks()).toEqual(['lock', 'releaselock']));
  expect(order()).toMatchObject({ orderFid: '', clientFid: 'C001', details: [] });
});

test('an order that the seller has changed meanwhile is seen as it is before the client audits it', async () => {
  const { backOffice } = await openOrder('待审核');
  const orders = backOffice.world.documents('wholesale');
  const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
  orders.note(number, { details: orders.read(number).details.slice(1) });
  await press('审核');
  await answer(/请确认是否审核/);
  await answer('单据已在别处修改，请核对后再提交');
  expect(orders.read(number).orderState).toBe(1);
});

test('what a client has changed in an order is no change of the seller after a save without a reply', async () => {
  const { backOffice } = await openOrder('待审核');
  const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
  const orders = backOffice.world.documents('wholesale');
  const { itemName, itemUseQty } = orders.read(number).details[0];
  await press(itemName);
  await arriveAt('dealer/order-detail');
  await pressButton('增加');
  await press('确定');
  await arriveAt('dealer/order');
  backOffice.faults.push({ path: 'wholesalebook.save', drop: 'reply', times: 1 });
  await press('保存');
  await answer(/请确认是否保存/);
  await answer(/可能已提交/);
  await press('保存');
  await arriveAt('dealer/result');
  expect(orders.read(number).details[0].itemUseQty).toBe(itemUseQty + 1);
});

test('what the seller changes in an order that its client continues in the cart stays, and is seen before it is sent', async () => {
  const { backOffice, order } = await openOrder('待审核');
  const orders = backOffice.world.documents('wholesale');
  const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
  await press('功能');
  await press('继续添加');
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('dealer/home');
  const [, , third] = order().details;
  orderGoods(cart, changeLine(third!, { useQty: third!.itemUseQty + 2 }, { kind: 'wholesale' }).line);

  const [, second, ...others] = orders.read(number).details;
  const itemUseQty = second.itemUseQty + 1;
  const { line: raised } = changeLine(second, { useQty: itemUseQty }, { kind: 'wholesale' });
  orders.note(number, { details: [{ ...raised, bookDetailMemo: '多送' }, ...others], orderMemo: '下午送' });
  await press('购物车');
  await pressButton('确认');
  await arriveAt('dealer/confirm');
  await press('提交订单');
  await answer(/订单金额/);
  const notice = await screen.findByText(/^单据已在别处修改，请核对后再提交/);
  expect(notice.textContent).toMatch(new RegExp(`${second.itemName} .*→.*${itemUseQty}`));
  expect(notice.textContent).not.toContain(third!.itemName);
  await answer(/^单据已在别处修改/);
  const shown = [
    { itemNum: second.itemNum, itemUseQty },
    { itemNum: third!.itemNum, itemUseQty: third!.itemUseQty + 2 },
  ];
  expect(order()).toMatchObject({ orderMemo: '下午送', details: shown });
  expect(order().details[0]).toMatchObject({ itemMemo: '多送' });

  await press('提交订单');
  await answer(/订单金额/);
  await arriveAt('dealer/result');
  expect(orders.read(number)).toMatchObject({ orderMemo: '下午送', details: shown });
});

test('a client whose cart has the prices of today isn’t told what else the seller has charged meanwhile', async () => {
  const { backOffice } = await openOrder('待审核');
  const orders = backOffice.world.documents('wholesale');
  const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
  await press('功能');
  await press('继续添加');
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('dealer/home');
  const [first, ...others] = orders.read(number).details;
  orders.note(number, { details: [{ ...first, itemUsePrice: first.itemUsePrice + 1 }, ...others] });
  await press('购物车');
  await pressButton('确认');
  await arriveAt('dealer/confirm');
  await press('提交订单');
  await answer(/订单金额/);
  await arriveAt('dealer/result');
});

test.each(['reply', 'request'] as const)(
  'an order whose save has lost its %s is continued without a question about it',
  async (drop) => {
    const { backOffice } = await openOrder('待审核', { details: [] });
    const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
    const memo = screen.getByPlaceholderText('输入单据备注');
    await user.type(memo, '早');
    backOffice.faults.push({ path: 'wholesalebook.saveoraudit', drop, times: 1 });
    await press('保存');
    await answer(/请确认是否保存/);
    await answer(/网络连接异常/);
    await user.type(memo, '送');
    await press('功能');
    await press('继续添加');
    await arriveAt('dealer/home');
    await press('购物车');
    await pressButton('确认');
    await arriveAt('dealer/confirm');
    await press('提交订单');
    await answer(/订单金额/);
    await arriveAt('dealer/result');
    expect(backOffice.world.documents('wholesale').read(number).orderMemo).toBe('早送');
  },
);

test('goods that were added to an order that the seller has audited meanwhile become a new order', async () => {
  const { backOffice, order } = await openOrder('待审核');
  await press('功能');
  await press('继续添加');
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('dealer/home');
  const { orderFid, clientFid, details } = order();
  orderGoods(cart, { ...details[0]!, ...inCart, detailOrdinal: 99 });
  const orders = backOffice.world.documents('wholesale');
  orders.audit(orderFid, '陈晨');
  const { count } = orders;
  await press('购物车');
  await pressButton('确认');
  await arriveAt('dealer/confirm');
  // An order that can't be read isn't taken for a deleted one, whose goods would all be ordered again.
  backOffice.faults.push({ path: 'wholesalebook.findone', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await press('提交订单');
  await answer(/订单金额/);
  await answer('系统繁忙');
  expect(order().orderFid).toBe(orderFid);
  await press('提交订单');
  await answer(/订单金额/);
  await answer(new RegExp(`^订单${orderFid}已不能修改`));
  expect(order()).toMatchObject({ orderFid: '', clientFid, details: [{ itemNum: inCart.itemNum }] });
  await press('提交订单');
  await answer(/订单金额/);
  await arriveAt('dealer/result');
  expect(orders.count).toBe(count + 1);
});

test('a line of a saved order may hold again what it was saved with, on a day that is full', async () => {
  const { backOffice } = await openOrder('待审核');
  const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
  const [{ itemNum, itemName, itemQty, itemUseQty }] = backOffice.world.documents('wholesale').read(number).details;
  const goods = backOffice.world.goods.find((each) => each.itemNum === itemNum)!;
  Object.assign(goods, { posItemUpperLimit: itemQty, hasRequestUseQty: itemUseQty });
  await press(itemName);
  await arriveAt('dealer/order-detail');
  await pressButton('减少');
  await screen.findAllByText(String(itemUseQty - 1));
  await pressButton('增加');
  await screen.findAllByText(String(itemUseQty));
  await pressButton('增加');
  await answer(/^每日订购上限/);
});

test('a third of a box that the client only looks at keeps the price at which it was ordered', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('wholesale');
  const { orderFid } = orders.find({ clientFid: 'C001,C002', orderState: 1 }).at(-1)!;
  const { itemNum, itemName, itemUnit } = milkOf(backOffice);
  const third = {
    orderDetailNum: 1,
    itemNum,
    itemName,
    itemUnit,
    itemUseUnit: '箱',
    itemUseRate: 12,
    itemUseQty: 0.333,
  };
  orders.note(orderFid, { details: [{ ...third, itemQty: 4, itemPrice: 0.5, itemUsePrice: 6, itemMoney: 2 }] });
  await renderApp('dealer/order', { backOffice, user: client, params: { id: orderFid } });
  await press(itemName);
  await arriveAt('dealer/order-detail');
  await screen.findByText('下单时单价');
  await press('确定');
  await arriveAt('dealer/order');
  expect(screen.getByText('¥2.00')).toBeTruthy();
});

test('what the seller notes of an order while its client continues it stays', async () => {
  const { backOffice } = await openOrder('待审核');
  const orders = backOffice.world.documents('wholesale');
  const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
  orders.note(number, { orderPayMoney: 30, orderPayType: '现金' });
  await press('功能');
  await press('继续添加');
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('dealer/home');
  orders.note(number, { orderPayMoney: 50, orderPayType: '转账' });
  await press('购物车');
  await pressButton('确认');
  await arriveAt('dealer/confirm');
  await press('提交订单');
  await answer(/订单金额/);
  await arriveAt('dealer/result');
  expect(orders.read(number)).toMatchObject({ orderPayMoney: 50, orderPayType: '转账' });
});

test('a client who would delete an order that is paid by now is sent to the seller', async () => {
  const { backOffice } = await openOrder('待审核');
  const orders = backOffice.world.documents('wholesale');
  const number = screen.getAllByText(/^WB/).at(-1)!.textContent!;
  const remove = async () => {
    await press('功能');
    await user.click(await screen.findByRole('menuitem', { name: '删除' }));
  };
  orders.note(number, { orderPayMoney: 492.4 });
  await remove();
  await answer('请确认是否删除当前订单?');
  await answer('订单已付款，请联系门店删除');
  // The screen now has the payment, so the question no longer comes first.
  await remove();
  await answer('订单已付款，请联系门店删除');
  expect(orders.read(number).orderPayMoney).toBe(492.4);
  orders.note(number, { orderPayMoney: 0 });
  await pressButton('返回');
  await arriveAt('dealer/home');
  await press(number);
  await arriveAt('dealer/order');
  await remove();
  await answer('请确认是否删除当前订单?');
  await waitFor(() => expect(() => orders.read(number)).toThrow());
});

test('an order that is continued is given back before the client signs out', async () => {
  const { backOffice } = await openOrder('待审核');
  await press('功能');
  await press('继续添加');
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('dealer/home');
  expect(backOffice.world.locks.size).toBe(1);
  await press('我的');
  await press('退出登录');
  await answer(/登出将会清空所有数据\s+未完成的单据：批发订单（\d种商品/);
  await arriveAt('launch');
  expect(backOffice.world.locks.size).toBe(0);
});

test('a delivered order is placed again as a new one, and isn’t locked for that', async () => {
  // The cart may have arrived already, so it must not become another order.
  const attempt = { id: 'sent', audit: false, contents: '', state: 'sent' };
  const { locks, order } = await openOrder('发货完成', { attempt });
  await press('再次订货');
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('dealer/home');
  expect(order()).toMatchObject({ orderFid: '', clientFid: 'C001' });
  expect(order().attempt).toBeUndefined();
  expect(order().details.length).toBeGreaterThan(0);
  expect(locks()).toEqual([]);
});

test('a main client finds itself and each outlet once in the filter', async () => {
  await renderApp('dealer/home', { user: client, params: { tab: 'dealer/orders' } });
  await pressButton('筛选');
  await user.click((await screen.findAllByRole('button', { name: '选择' }))[0]!);
  await screen.findByRole('checkbox', { name: '李记餐饮湖滨分店' });
  expect(screen.getAllByRole('checkbox', { name: '李记餐饮' })).toHaveLength(1);
});

test('each list says how far its documents are', () => {
  const shown = (kind: OrderKind, stateCode: number, more: Partial<ListedOrder> = {}) => {
    const order = { orderFid: '1', state: { stateCode, stateName: '' }, ...more };
    const { stateOf, tagOf } = orderLists()[kind];
    return [stateOf(order).text, tagOf?.(order)?.text];
  };
  expect(shown('orders', 1, { orderSaleState: '部分发货', wholesaleBookSettlementState: 0 })).toEqual([
    '待审核',
    '待结算',
  ]);
  expect(shown('orders', 7, { state: { stateCode: 7, stateName: '已作废' } })).toEqual(['已作废', undefined]);
  expect(shown('orders', 3, { orderSaleState: '部分发货', wholesaleBookSettlementState: 2 })).toEqual([
    '部分发货',
    '已结算',
  ]);
  expect(shown('orders', 3)).toEqual(['已审核', undefined]);
  expect(shown('sales', 5, { settlementType: 2 })).toEqual(['已作废', '部分结算']);
  expect([shown('returns', 7)[0], shown('returns', 3)[0]]).toEqual(['已作废', '已审核']);
  expect([1, 3, 7, 19].map((code) => shown('claims', code)[0])).toEqual(['待审核', '待处理', '已批复', '已拒绝']);

  const order = { orderFid: '1', state: { stateCode: 7, stateName: '' }, orderTotalMoney: 100.5 };
  expect(moneyOfListed({ ...order, wholesaleBookPostFee: 8 }, 'orders')).toBe(108.5);
  expect(moneyOfListed({ ...order, innerOrderAuditTotalMoney: 40 }, 'claims')).toBe(40);

  expect(deliveryOf({ itemUseQty: 3, bookDetailSaleUseQty: 1 })).toEqual({ arrived: 1, missing: 2, rate: 33.33 });
  expect(deliveryOf({ itemUseQty: 0 })).toEqual({ arrived: 0, missing: 0, rate: 0 });
});
