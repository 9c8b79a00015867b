import { act, screen, waitFor } from '@testing-library/react';
import { shelfLineStock } from '#/screens/vio/check-mission/ShelfLineCard';
import { nextLineNumber, noOrder } from '#/trade/stock/count/checkOrder';
import { getCheckOrders } from '#/trade/stock/count/countingTaskService';
import { isCountClosed, takesNew } from '#/trade/stock/count/shelfCount';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { bindPlainSession } from '#test/wire';

const SHOP = { below: ['dealer/home'], user: { branchNum: 11, branchRdc: false } };

test('a storehouse is counted by task, shelf by shelf', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('vio/check-mission/missions', { ...SHOP, backOffice });
  await press('功能');
  await press('新增盘点任务');
  await arriveAt('vio/check-mission/check-preselect');
  await press('盘点范围');
  await press('确定');
  await press('盘点单位');
  await press('确定');
  await waitFor(() => expect(screen.getAllByText('人民路店主仓库').length).toBeGreaterThan(0));
  await pressButton('确定');
  await answer('请确认是否新增?');
  await arriveAt('vio/check-mission/result');
  const [task] = backOffice.world.documents('countingTask').find({ limit: 1 });
  await screen.findByText(task!.orderFid);
  // The next task begins with the same choice.
  expect(backOffice.requests.filter(({ path }) => path.endsWith('saveCheckOrderItemConfig'))).toHaveLength(1);
  await press('继续操作');
  await arriveAt('vio/check-mission/missions');
  await press(task!.orderFid);
  await arriveAt('vio/check-mission/check-orders');

  await press('新建预盘单');
  await arriveAt('vio/check-mission/preselect');
  await user.type(await screen.findByLabelText('货架号'), 'A7');
  await pressButton('确定');
  await arriveAt('vio/check-mission/goods');
  await pressButton(/条码：/);
  await arriveAt('vio/check-mission/edit');
  await user.type(await screen.findByLabelText(/^初盘数量/), '5');
  await press('提交');
  await arriveAt('vio/check-mission/goods');
  expect(store.getState().checkOrder).toMatchObject({ storage: true, order: { preCheckOrderDetails: [{}] } });

  await press('清单');
  await arriveAt('vio/check-mission/check-order');
  await pressButton('完成');
  await answer('请确认是否完成预盘单?');
  await arriveAt('vio/check-mission/result');
  await waitFor(() => expect(store.getState().checkOrder.order).toEqual(noOrder));
  await press('继续操作');
  await arriveAt('vio/check-mission/check-orders');
  // All shelves have been counted once.
  await press('复盘单');
  await screen.findByText('新建复盘单');
  await press('预盘单');
  await press(/A7/);
  await arriveAt('vio/check-mission/check-order');
  expect(store.getState().lockOrder.locks.size).toBe(1);
  expect(store.getState().checkOrder.order).toMatchObject({ checkOrderStatus: '预盘完成' });
  await press('返回预盘中');
  await answer('请确认是否返回预盘中');
  await arriveAt('vio/check-mission/result');
});

test('of a number that is too large no digit counts, also when another field is filled after it', async () => {
  const backOffice = createBackOffice();
  const { itemNum } = backOffice.world.goods[0]!;
  const { store } = await renderApp('vio/check-mission/edit', {
    ...SHOP,
    backOffice,
    params: { itemNum },
    state: { checkOrder: { order: { ...noOrder, branchNum: 11 } } },
  });
  const first = await screen.findByLabelText(/^初盘数量/);
  await user.type(first, '5');
  await user.click(screen.getByLabelText(/^抽盘数量/));
  await user.clear(first);
  await user.type(first, '1000000');
  await user.type(screen.getByLabelText(/^抽盘数量/), '4');
  await press('提交');
  await arriveAt('dealer/home');
  expect(store.getState().checkOrder.order.preCheckOrderDetails).toMatchObject([{ firstUseQty: 5, secondUseQty: 4 }]);
});

test('shelves are listed by how far they are, and hold goods of their task', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/check-mission/missions', { ...SHOP, backOffice });
  const shelves = backOffice.world.documents('shelfCount');
  const tasks = backOffice.world.documents('countingTask');
  const { orderFid: finished, orderMissionFid } = shelves.find(
    { limit: 100 },
    ({ finish, branchNum }) => finish && branchNum === 11,
  )[0]!;
  const { details } = tasks.read(orderMissionFid);
  const goods = new Set(details.map(({ itemNum }: { itemNum: number }) => itemNum));
  expect(shelves.read(finished).details.filter(({ itemNum }: { itemNum: number }) => !goods.has(itemNum))).toEqual([]);
  const found = (orderState: number) => getCheckOrders({ orderFid: orderMissionFid, orderType: '预盘单', orderState });
  expect((await found(2)).map(({ preCheckOrderFid }) => preCheckOrderFid)).toContain(finished);
  expect((await found(1)).map(({ preCheckOrderFid }) => preCheckOrderFid)).not.toContain(finished);
});

test('a filter of the first counts hides no second ones', async () => {
  const backOffice = createBackOffice();
  const [task] = backOffice.world.documents('countingTask').find({ limit: 1 }, ({ branchNum }) => branchNum === 11);
  const { requests } = await renderApp('vio/check-mission/check-orders', {
    ...SHOP,
    backOffice,
    params: { orderFid: task!.orderFid },
  });
  const asked = () => requests.at(-1)!.query;
  await pressButton('筛选');
  await press('预盘完成');
  await pressButton('确定');
  await waitFor(() => expect(asked()).toMatchObject({ orderState: '2' }));
  await press('复盘单');
  await waitFor(() => expect(asked()).toMatchObject({ orderType: '复盘单' }));
  expect(asked()).not.toHaveProperty('orderState');
});

test('a finished count that was looked at is not offered; one that is returned keeps what was counted since', async () => {
  const backOffice = createBackOffice();
  const counts = backOffice.world.documents('shelfCount');
  const [listed] = counts.find({ limit: 1 });
  const line = { checkOrderDetailNum: 1, itemNum: 1, itemName: '新盘', firstUseQty: 5, itemInventoryUnit: '箱' };
  const order = {
    ...noOrder,
    preCheckOrderFid: listed!.orderFid,
    checkOrderStatus: '预盘完成' as const,
    preCheckOrderDetails: [line],
  };
  const { store } = await renderApp('vio/check-mission/check-order', {
    ...SHOP,
    below: ['dealer/home', 'vio/check-mission/missions'],
    backOffice,
    state: { checkOrder: { order: order as never, storage: false } },
  });
  await screen.findByText('新盘');
  expect(screen.queryByText('未完成单据')).toBeNull();
  store.dispatch({ type: 'checkOrder/setState', payload: { storage: true } });
  await press('返回预盘中');
  await answer('请确认是否返回预盘中');
  await arriveAt('vio/check-mission/result');
  expect(store.getState().checkOrder).toMatchObject({
    storage: true,
    order: { checkOrderStatus: '预盘中', preCheckOrderDetails: [{ firstUseQty: 5 }] },
  });
});

test('whoever goes on with a count keeps what colleagues have saved of it meanwhile', async () => {
  const backOffice = createBackOffice();
  const counts = backOffice.world.documents('shelfCount');
  const [listed] = counts.find({ limit: 1 }, ({ finish, details, branchNum }) => {
    return !finish && details.length > 1 && branchNum === 11;
  });
  const { orderFid, details } = counts.read(listed!.orderFid);
  const { store } = await renderApp('vio/check-mission/missions', { ...SHOP, backOffice });
  const [read] = (await getCheckOrders({ orderFid: listed!.orderMissionFid })).filter(
    ({ preCheckOrderFid }) => preCheckOrderFid === orderFid,
  );
  const opened = read!.preCheckOrderDetails;
  const [first, ...rest] = opened;
  const own = { ...first!, checkOrderDetailNum: nextLineNumber(opened), itemNum: 900, firstUseQty: 9 };
  const order = { ...read!, preCheckOrderDetails: [{ ...first!, firstUseQty: 77 }, ...rest, own] };
  const [line, other, ...others] = details;
  const theirs = { ...line, orderDetailNum: own.checkOrderDetailNum, itemNum: 901 };
  counts.save({ details: [line, { ...other, itemUseQty: 55 }, ...others, theirs] }, { id: orderFid });
  act(() => void store.dispatch({ type: 'checkOrder/setState', payload: { order, opened, storage: true } }));

  await press('未完成单据');
  await arriveAt('vio/check-mission/check-order');
  // The first line was also counted here.
  counts.save(
    { details: [{ ...line, itemUseQty: 66 }, { ...other, itemUseQty: 56 }, ...others, theirs] },
    { id: orderFid },
  );
  const save = async () => {
    await pressButton('保存');
    await answer('请确认是否保存预盘单?');
  };
  await save();
  await answer(/：现为[^，]*6[^，]*，保留您的修改则为[^，]*7/);
  await save();
  await arriveAt('vio/check-mission/result');
  const saved = counts.read(orderFid).details;
  expect(saved.slice(0, 2)).toMatchObject([{ itemUseQty: 77 }, { itemUseQty: 56 }]);
  expect(saved.slice(-2)).toMatchObject([{ itemNum: 901 }, { itemNum: 900, itemUseQty: 9 }]);
  expect(new Set(saved.map(({ orderDetailNum }: { orderDetailNum: number }) => orderDetailNum)).size).toBe(
    saved.length,
  );
});

test('a new task leaves another shelf’s unsaved counts alone', async () => {
  const order = { ...noOrder, checkOrderStatus: '预盘完成', preCheckOrderDetails: [{ checkOrderDetailNum: 1 }] };
  const { store } = await renderApp('vio/check-mission/result', {
    ...SHOP,
    params: { type: 'success', title: '操作成功' },
    state: { checkOrder: { order: order as never, storage: true } },
  });
  await screen.findByText('操作成功');
  expect(store.getState().checkOrder.storage).toBe(true);
});

const privileges = ['预盘单编辑', '复盘单编辑'];
test.each([
  ['', 1, [true, false], [false, false]],
  ['预盘中', 1, [true, false], [false, false]],
  ['预盘完成', 1, [true, true], [false, false]],
  ['复盘中', 1, [false, true], [true, false]],
  ['复盘完成', 2, [false, false], [true, true]],
] as const)(
  'a task that is %p in state %p takes new counts %j and has closed %j',
  (status, stateCode, takes, closed) => {
    bindPlainSession({ user: { privileges } });
    const task = { checkOrderStatus: status, state: { stateCode } };
    const kinds = ['预盘单', '复盘单'] as const;
    expect([kinds.map((kind) => takesNew(task, kind)), kinds.map((kind) => isCountClosed(task, kind))]).toEqual([
      takes,
      closed,
    ]);
  },
);

test.each([
  [25, 12, 2.083],
  [undefined, 12, undefined],
  [25, 0, 0],
])('a stock of %p at a rate of %p reads %p', (inventoryQty, itemInventoryRate, expected) => {
  expect(shelfLineStock({ inventoryQty, itemInventoryRate } as never)).toBe(expected);
});
