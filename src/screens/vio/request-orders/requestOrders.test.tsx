import { screen, waitFor, within } from '@testing-library/react';
import dayjs from 'dayjs';
import { monday } from '#/services/dates/duration';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const shop = {
  branchNum: 11,
  branchName: '人民路店',
  branchs: [{ branchNum: 11, branchName: '人民路店', centerBranchNum: 2 }] as never,
  privileges: ['要货单制单', '要货单审核', '要货单删除', '配送价查看'],
};

test('a waiting requisition is opened from its list, changed, audited, and copied into the cart', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const { store } = await renderApp('vio/request-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { state: 1 },
  });
  const number = (await screen.findAllByText(/^YH/))[0]!.textContent!;
  const { requestDetails: lines } = orders.read(number);
  orders.save({ requestBatchId: 1, requestOrderPurchaseDate: undefined }, { id: number });
  await press(number);
  await arriveAt('vio/request-orders/order');
  await waitFor(() =>
    expect(screen.getAllByLabelText('增加')).toHaveLength((lines ?? orders.read(number).details).length),
  );
  await press('审核');
  await answer(/请确认是否审核/);
  await arriveAt('vio/replenishment/result');
  const audited = orders.read(number);
  expect(audited).toMatchObject({ orderState: 2, requestBatchId: 1 });
  // Nobody has chosen a day.
  expect(audited.requestOrderPurchaseDate).toBeUndefined();

  await press('继续操作');
  await arriveAt('vio/request-orders/orders');
  expect(store.getState().cart.details.length).toBe(0);
});

test('deliveries of this week are asked for up to its Sunday', async () => {
  const { requests } = await renderApp('vio/request-orders/orders', { user: shop, params: { date: 5 } });
  await pressButton('筛选');
  await press('配送日期');
  await press('确定');
  const sunday = monday(dayjs()).add(6, 'day').format('YYYY-MM-DD');
  await waitFor(() =>
    expect(requests.findLast(({ path }) => path.endsWith('requestOrder/find'))?.body).toMatchObject({
      dateType: '采购日',
      dateTo: `${sunday} 23:59:59`,
    }),
  );
});

test('somebody without rights only reads a requisition', async () => {
  await renderApp('vio/request-orders/orders', {
    below: ['dealer/home'],
    user: { ...shop, privileges: [] },
    params: { state: 1 },
  });
  await user.click((await screen.findAllByText(/^YH/))[0]!);
  await arriveAt('vio/request-orders/order');
  await screen.findByText('合计：');
  expect(screen.queryByLabelText('增加')).toBeNull();
  expect(screen.queryByText('审核')).toBeNull();
  await pressButton('返回');
});

test('a refused audit leaves nothing to lose; a typed remark is asked about before the way back and the payment', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const [waiting] = orders.find({ orderState: 1, limit: 1000 }, ({ branchNum }) => branchNum === shop.branchNum);
  orders.save({ requestOrderSettlementState: 1 }, { id: waiting!.orderFid });
  const open = async () => user.click(await screen.findByText(waiting!.orderFid));
  const unionUser = { group: {} as never, authorities: ['付款单管理'] };
  await renderApp('vio/request-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    state: { unionUser },
  });
  await open();
  backOffice.faults.push({
    path: 'saveOrUpdateV2',
    reply: { code: 0, content: { msgType: 6, msg: '余额冻结' } },
    times: 1,
  });
  await press('审核');
  await answer(/请确认是否审核/);
  await answer('余额冻结');
  await pressButton('返回');
  await arriveAt('vio/request-orders/orders');

  await open();
  await user.type(await screen.findByLabelText('备注'), '加急');
  await press('前往付款');
  await answer(/修改尚未保存/, '取消');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt('vio/request-orders/orders');
});

test('an order that the balance is too low for waits, and is read again after the recharge', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const [waiting] = orders.find({ orderState: 1, limit: 1000 }, ({ branchNum }) => branchNum === shop.branchNum);
  const { orderFid } = waiting!;
  const content = { msgType: 5, requestOrderFid: orderFid };
  backOffice.faults.push({ path: 'saveOrUpdateV2', reply: { code: 0, content }, times: 1 });
  await renderApp('vio/request-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    state: { unionUser: { group: {} as never, authorities: ['账户充值'] } },
  });
  const audit = async () => {
    await press(orderFid);
    await press('审核');
    await answer(/请确认是否审核/);
  };
  await audit();
  await screen.findByText(/余额不足无法审核/);
  await press('前往充值');
  await arriveAt('fund/fund-accounts-recharge/orders');
  await pressButton(/^返回/);
  await arriveAt('vio/request-orders/orders');
  await audit();
  await arriveAt('vio/replenishment/result');
  expect(orders.read(orderFid)).toMatchObject({ orderState: 2 });
});

test('a colleague’s order whose centre has changed becomes one new order, also when its reply is lost', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const [waiting] = orders.find({ orderState: 1, limit: 1000 }, ({ branchNum }) => branchNum === shop.branchNum);
  orders.note(waiting!.orderFid, { orderCreator: '小林' });
  const before = orders.find({ limit: 1000 }).length;
  backOffice.faults.push(
    { path: 'saveOrUpdateV2', reply: { code: 0, content: { msgType: 7 } } },
    { path: 'requestOrder/copy', drop: 'reply', times: 1 },
  );
  await renderApp('vio/request-orders/orders', { below: ['dealer/home'], backOffice, user: shop });
  await press(waiting!.orderFid);
  const audit = async () => {
    await press('审核');
    await answer(/请确认是否审核/);
    await answer(/是否复制新单/);
  };
  await audit();
  await answer(/网络/);
  const copied = backOffice.requests.findLast(({ path }) => path.endsWith('requestOrder/copy'));
  expect(copied?.body).toMatchObject({ orderUuid: expect.any(String) });
  await audit();
  await arriveAt('vio/replenishment/result');
  expect(orders.find({ limit: 1000 })).toHaveLength(before + 1);
});

test('an audited requisition says how much of it has arrived', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const [audited] = orders.find(
    { orderState: 3, limit: 1000 },
    (order) => order.branchNum === shop.branchNum && order.requestOrderTransferState === '全部发货',
  );
  await renderApp('vio/request-orders/order', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { id: audited!.orderFid },
  });
  await press('满足率');
  const goodsIn = ({ details }: { details?: { itemNum: number }[] }) => details?.map(({ itemNum }) => itemNum);
  const requested = goodsIn(orders.read(audited!.orderFid));
  expect(await screen.findAllByText('100.00%')).toHaveLength(requested!.length);
  await press('调出单');
  const { textContent: sent } = await screen.findByText(/^MO\d/);
  expect(goodsIn(backOffice.world.documents('transferOut').read(sent!))).toEqual(requested);
});

test('the orders of a day are opened from their list', async () => {
  const backOffice = createBackOffice();
  const { branchNum, branchName } = shop;
  const orders = backOffice.world.documents('request');
  const [waiting] = orders.find({ orderState: 1, limit: 1000 }, (order) => order.branchNum === branchNum);
  await renderApp('vio/request-orders-new/order', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { id: waiting!.orderFid },
  });
  await press(`订单编号：${waiting!.orderFid}`);
  await screen.findByText(branchName);
  expect(screen.getAllByText('订货量').length).toBeGreaterThan(0);
  await press('审核');
  await answer(/请确认是否审核/);
  await arriveAt('vio/replenishment/result');
  expect(orders.read(waiting!.orderFid)).toMatchObject({ orderState: 2 });
});

test('what goes back of an order whose lines don’t tell what has arrived is chosen from all goods', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const { itemNum } = backOffice.world.goods[4]!;
  const details = [{ itemNum, itemUseQty: 1, itemOutUseQty: 1 }];
  const { orderFid } = orders.add({ branchNum: 11, outBranchNum: 2, details });
  orders.save({}, { id: orderFid, auditor: '陈晨' });
  const params = { id: orderFid, inDate: '2026-01-05 06:30:00' };
  await renderApp('vio/request-orders-new/order', { below: ['dealer/home'], backOffice, user: shop, params });
  await press('退货申请');
  await screen.findByText('人民路店主仓库');
  await press('退货原因');
  await press('确定');
  await press('确定');
  await arriveAt('vio/internal-apply/goods');
});

test('an order whose goods are received from its page offers to send them back afterwards', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const sent = orders.find(
    { orderState: 3, limit: 1000 },
    (order) => order.branchNum === shop.branchNum && order.requestOrderTransferState === '全部发货',
  );
  const { orderFid } = sent.at(-1)!;
  const receive = (itemOutReceivedUseQty: number) => {
    const lines = orders
      .read(orderFid)
      .details.map((line: object) => ({ ...line, itemOutUseQty: 1, itemOutReceivedUseQty }));
    orders.note(orderFid, { details: lines });
  };
  receive(0);
  const params = { id: orderFid };
  await renderApp('vio/request-orders-new/order', { below: ['dealer/home'], backOffice, user: shop, params });
  await press('去收货');
  await arriveAt('vio/transfer-confirm/orders');
  receive(1);
  await pressButton('返回');
  await screen.findByText('退货申请');
});

test('what has arrived of an order can go back, and no more', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.slice(4, 7);
  const line = (i: number, itemOutReceivedUseQty: number, itemUseQty = 10) => {
    const { itemNum, itemTransferUnit, itemTransferRate } = goods[i]!;
    return {
      itemNum,
      itemUseQty,
      itemUseUnit: itemTransferUnit,
      itemUseRate: itemTransferRate,
      itemPrice: 2,
      itemOutReceivedUseQty,
    };
  };
  const orders = backOffice.world.documents('request');
  const { orderFid } = orders.add({
    branchNum: 11,
    branchName: '人民路店',
    outBranchNum: 2,
    requestOrderTransferState: '全部发货',
    inDate: '2026-01-05 06:30:00',
    details: [line(0, 3), line(1, 0), line(2, 2, 0)],
  });
  orders.save({}, { id: orderFid, auditor: '陈晨' });
  const { store } = await renderApp('vio/request-orders-new/orders', { backOffice, user: shop });
  await press(orderFid);
  await arriveAt('vio/request-orders-new/order');
  await press('退货申请');
  await arriveAt('vio/internal-apply/preselect');
  await screen.findByText('人民路店主仓库');
  await press('退货原因');
  await press('确定');
  await press('确定');
  await arriveAt('vio/internal-apply/order');
  const returned = ({ itemNum, itemTransferRate }: (typeof goods)[number], received: number) => {
    const innerOrderDetailQty = received * itemTransferRate!;
    return { itemNum, innerOrderDetailQty, innerOrderDetailMoney: 2 * innerOrderDetailQty };
  };
  // The last product was sent, but not ordered.
  expect(store.getState().internalApply.order.innerOrderDetails).toMatchObject([
    returned(goods[0]!, 3),
    returned(goods[2]!, 2),
  ]);
});

test.each([
  ['删除', '待处理', false, '删除成功'],
  ['作废', '待处理', true, '作废成功'],
])('an order of the day is ended in its list: %s', async (text, requestOrderTransferState, isAudited, told) => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('request');
  const { itemNum } = backOffice.world.goods[4]!;
  const details = [{ itemNum, itemUseQty: 1 }];
  const { orderFid } = orders.add({ branchNum: 11, outBranchNum: 2, requestOrderTransferState, details });
  if (isAudited) orders.save({}, { id: orderFid, auditor: '陈晨' });
  const privileges = ['要货单删除', '要货单作废'];
  await renderApp('vio/request-orders-new/orders', { backOffice, user: { ...shop, privileges } });
  const card = (await screen.findByText(orderFid)).closest<HTMLElement>('[role=listitem]')!;
  await user.click(within(card).getByText(text));
  await answer(`请确认是否${text}当前要货单?`);
  await screen.findByText(told);
  await waitFor(() => expect(card.isConnected && within(card).queryByText(text)).toBeFalsy());
});
