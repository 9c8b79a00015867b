import { act, screen, waitFor } from '@testing-library/react';
import { draftOf } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { createBackOffice } from '#backoffice/backOffice';
import { complete } from '#backoffice/documentFields';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const staff = {
  branchNum: 2,
  privileges: ['销售价查询', '销售价编辑', '库存查询', '批发销售单制单', '批发销售单审核'],
};
const LIST = 'whs/wholesale-out/orders';
const begun = { branchNum: 2, storehouseNum: 21, clientFid: 'C002', clientName: '半张单', state: { stateCode: 1 } };
const unfinished = {
  order: { ...begun, details: [{ orderDetailNum: 1, itemNum: 1002, itemName: '半张单的苹果', itemUseQty: 1 }] },
};

/** Opens the list with an order of two goods that was audited today. */
async function openList({ preferences = {}, wholesaleOut = {}, sold = false } = {}) {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const [gala, milk] = ['嘎啦苹果70#', '纯牛奶200ml'].map(
    (name) => world.goods.find(({ itemName }) => itemName === name)!,
  );
  const line = ({ itemNum, itemWholesaleUnit, itemWholesaleRate = 1 }: Fields) => ({
    itemNum,
    itemUseUnit: itemWholesaleUnit,
    itemUseRate: itemWholesaleRate,
    itemUseQty: 3,
    itemQty: 3 * itemWholesaleRate,
    itemPrice: 5,
    itemUsePrice: 5 * itemWholesaleRate,
    itemPresentUseQty: 1,
    itemPresentQty: itemWholesaleRate,
    itemPresentUnit: itemWholesaleUnit,
    itemSaleQty: sold ? 3 * itemWholesaleRate : 0,
  });
  const books = world.documents('wholesale');
  // This client pays the prices of the day on which it is sold to.
  const client = { clientFid: 'C001', clientGradePriceType: 0 };
  const head = { branchNum: 2, storehouseNum: 21, ...client, orderSaleState: sold ? '发货完成' : '未收货' };
  const { orderFid } = books.save(complete({ ...head, details: [line(gala!), line(milk!)] }, world));
  books.audit(orderFid, '陈晨');
  const app = await renderApp(LIST, {
    below: ['dealer/home'],
    backOffice,
    user: staff,
    state: { preferences, wholesaleOut: wholesaleOut as never },
  });
  const draft = () => app.store.getState().wholesaleOut;
  const sales = world.documents('sale');
  const newest = (): Fields => sales.read(sales.find({ limit: 1 })[0]!.orderFid);
  return { backOffice, draft, newest, orderFid: orderFid as string, gala: gala!, milk: milk! };
}

test('on a handheld only what was scanned is sold, and typed quantities end with the order', async () => {
  const { backOffice, draft, newest, orderFid, gala, milk } = await openList({ preferences: { enableScanMode: true } });
  await press(orderFid);
  await arriveAt('whs/wholesale-out/scan-result');
  for (const counted of [1, 2]) {
    await scanCode(gala.itemBarcode!);
    await waitFor(() => expect(draft().order.details.map(({ itemUseQty }) => itemUseQty)).toEqual([counted, 0]));
  }
  const type = async (field: RegExp, figure: number) => {
    await pressButton(field);
    const dialog = await screen.findByRole('alertdialog');
    await user.type(dialog.querySelector('input')!, `{Control>}a{/Control}${figure}`);
    await user.click(screen.getAllByText('确定').at(-1)!);
  };
  const count = (quantity: number) => type(/^销售数量/, quantity);
  await count(9);
  await screen.findByText(/^不可以超过批发数量3/);
  await waitFor(() => expect(draft().order.details[0]!.itemUseQty).toBe(3));

  // Confirming the shown price doesn't count as typing one.
  await pressButton(/^批发价/);
  await user.click(screen.getAllByText('确定').at(-1)!);
  expect(draft().order.details[0]!.hasOwnPrice).toBeUndefined();
  // Sales below the lowest price are refused, and that price is offered. Until it is known, scans don't change the
  // line.
  let tell = () => {};
  const until = new Promise<void>((resolve) => {
    tell = resolve;
  });
  backOffice.faults.push({ path: 'item.minprice.find', times: 1, until });
  await type(/^批发价/, 1);
  await scanCode(gala.itemBarcode!);
  await screen.findByText('请先处理当前提示，再扫码');
  tell();
  await answer(/^此商品的的最近可修改价格为/);
  await waitFor(() =>
    expect(draft().order.details[0]).toMatchObject({
      hasOwnPrice: true,
      itemPrice: gala.itemCostPrice,
      itemUseQty: 3,
    }),
  );

  // Goods that were scanned by mistake wait again, at the price of the order and with their gift.
  await scanCode(milk.itemBarcode!);
  await waitFor(() => expect(draft().order.details[1]!.itemUseQty).toBe(1));
  await count(0);
  await waitFor(() =>
    expect(draft().order.details[1]).toMatchObject({ isUnscanned: true, itemUseQty: 0, itemPresentUseQty: 1 }),
  );

  await press('清单');
  await arriveAt('whs/wholesale-out/order');
  await screen.findByText('待扫描');
  await press('审核');
  await screen.findByText(/^与订单价格不同：嘎啦苹果70#/);
  await answer('请确认是否审核销售单?');
  await arriveAt('common/result');
  expect(newest().details).toMatchObject([{ itemNum: gala.itemNum, itemUseQty: 3, itemPresentUseQty: 1 }]);
  expect(newest().details).not.toContainEqual(expect.objectContaining({ itemNum: milk.itemNum }));
});

test('on a handheld goods that were only ordered as a gift leave with the others, and a scan of them costs nothing', async () => {
  const { backOffice, draft, newest, orderFid, milk } = await openList({ preferences: { enableScanMode: true } });
  const books = backOffice.world.documents('wholesale');
  const [, line] = books.read(orderFid).details;
  const gift = { ...line, orderDetailNum: 3, itemUseQty: 0, itemQty: 0, itemMoney: 0 };
  const pieces = { itemUseUnit: milk.itemUnit, itemUseRate: 1, itemUseQty: 1, itemQty: 1 };
  books.note(orderFid, { details: [gift, { ...line, ...pieces, itemPresentUseQty: 0, itemPresentQty: 0 }] });
  await press(orderFid);
  await arriveAt('whs/wholesale-out/scan-result');
  const scanned = () =>
    draft().order.details.map(({ itemUseQty, isUnscanned }) => (isUnscanned ? 'waits' : itemUseQty));
  expect(scanned()).toEqual([0, 'waits']);
  await scanCode(milk.itemBarcode!);
  await waitFor(() => expect(scanned()).toEqual([0, 1]));
  await press('清单');
  await press('审核');
  await answer('请确认是否审核销售单?');
  await arriveAt('common/result');
  expect(newest().details).toMatchObject([{ itemUseQty: 0, itemPresentUseQty: 1 }, { itemUseQty: 1 }]);
});

test.each(['new', 'saved'])('who audits a %s sale of what a colleague has sold meanwhile is told so', async (kind) => {
  const { backOffice, orderFid } = await openList();
  await press(orderFid);
  await arriveAt('whs/wholesale-out/order');
  if (kind === 'saved') {
    await press('保存');
    await answer('请确认是否保存销售单?');
    await press(/^批发销售单WO/);
    await arriveAt('whs/wholesale-out-orders/order');
  }
  const books = backOffice.world.documents('wholesale');
  const sold = books.read(orderFid).details.map((line: Fields) => ({ ...line, itemSaleQty: line.itemQty }));
  books.note(orderFid, { details: sold });
  await press('审核');
  await answer(/可能重复出入库：嘎啦苹果70#/, '返回核对');
});

test('goods that had all been sold before, and were added to a saved sale by hand, are no repetition', async () => {
  const { backOffice, orderFid, newest } = await openList();
  const books = backOffice.world.documents('wholesale');
  const [apples, milk] = books.read(orderFid).details;
  books.note(orderFid, { details: [{ ...apples, itemSaleQty: apples.itemQty }, milk] });
  const { itemSaleQty, ...added } = apples;
  const head = { branchNum: 2, storehouseNum: 21, clientFid: 'C001', wholesaleBookFid: orderFid };
  backOffice.world.documents('sale').save({ ...head, details: [added, milk] });
  act(() => navigate('whs/wholesale-out-orders/order', { id: newest().orderFid }));
  await press('审核');
  await screen.findByText(/^超过原单数量：嘎啦苹果70#/);
  await answer('请确认是否审核批发销售单?');
  await arriveAt('common/result');
});

test('nobody sells for an order that a colleague has made void without being told', async () => {
  const { backOffice, orderFid } = await openList();
  await press(orderFid);
  await arriveAt('whs/wholesale-out/order');
  backOffice.world.documents('wholesale').void(orderFid);
  await press('审核');
  await screen.findByText('批发订单已作废');
  await answer('请确认是否审核销售单?', '取消');
});

test('what was paid with an order isn’t counted again once a colleague has sold for it', async () => {
  const { backOffice, draft, orderFid } = await openList();
  const books = backOffice.world.documents('wholesale');
  const [first, second] = books.read(orderFid).details;
  const money = first.itemQty * first.itemPrice;
  books.note(orderFid, { orderPayMoney: money + 10 });
  await press(orderFid);
  await arriveAt('whs/wholesale-out/order');
  expect(draft().order.bookedPayMoney).toBe(money + 10);
  books.note(orderFid, { details: [{ ...first, itemSaleQty: first.itemQty }, second] });
  await press('审核');
  await screen.findByText('订单已付金额已改变，现为¥10.00');
  await answer(/重复出入库/, '返回核对');
  await waitFor(() => expect(draft().order.bookedPayMoney).toBe(10));
  await press('审核');
  await answer(/重复出入库/, '不是重复，继续');
  await arriveAt('common/result');
});

test('an unfinished sale is replaced after a question, and one that nobody has touched without', async () => {
  const { backOffice, draft, orderFid } = await openList({ wholesaleOut: unfinished });
  await answer('有未完成单据，是否前往', '取消');
  await press(orderFid);
  await answer(/^新建单据会清除未完成单据/, '取消');
  expect(draft().order.clientName).toBe('半张单');
  await press(orderFid);
  await answer(/^新建单据会清除未完成单据/);
  await arriveAt('whs/wholesale-out/order');
  expect(draft().order).toMatchObject({ wholesaleBookFid: orderFid, clientFid: 'C001' });
  await pressButton('返回');
  await arriveAt(LIST);
  await press(orderFid);
  await arriveAt('whs/wholesale-out/order');
  // A press on the same order opens the unfinished sale.
  await user.type(await screen.findByPlaceholderText('输入单据备注'), '早点送');
  await pressButton('返回');
  await arriveAt(LIST);
  // The client orders more.
  const books = backOffice.world.documents('wholesale');
  const [apples, milk] = books.read(orderFid).details;
  books.note(orderFid, { details: [{ ...apples, itemUseQty: 5, itemQty: 5 * apples.itemUseRate }, milk] });
  await press(orderFid);
  await arriveAt('whs/wholesale-out/order');
  expect(draft().order).toMatchObject({ orderMemo: '早点送', details: [{ itemUseQty: 5 }, { itemUseQty: 3 }] });
});

test('a delivered order is only shown, and the unfinished sale stays', async () => {
  const { draft, orderFid } = await openList({ wholesaleOut: unfinished, sold: true });
  await answer('有未完成单据，是否前往', '取消');
  await press(orderFid);
  await arriveAt('whs/wholesale-out/order');
  await screen.findByText('已审核');
  expect(screen.queryByText('保存')).toBeNull();
  expect(draft().order.clientName).toBe('半张单');
});

test('goods are sold at the price of now, also by the piece whatever a piece weighs', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods[0]!;
  Object.assign(goods, { itemWholesalePrice: 2, itemAssistUnit: '只', itemAssistRate: 3, newItem: true });
  Object.assign(goods, { itemFixAssistWholesalePrice: true });
  const order = { ...begun, clientFid: 'C001', details: [] };
  const { store } = await renderApp('whs/wholesale-out/goods', {
    backOffice,
    user: staff,
    state: { setting: { enableAssistUnit: true }, wholesaleOut: { order: order as never } },
  });
  const lines = () => store.getState().wholesaleOut.order.details;
  await screen.findAllByText('新');
  goods.itemWholesalePrice = 4;
  await press('刷新');
  await screen.findByText('12');
  await user.click(screen.getAllByRole('button', { name: '添加' })[0]!);
  await waitFor(() => expect(lines()).toMatchObject([{ itemUseQty: 1, itemUsePrice: 12 }]));

  await press(goods.itemName);
  await arriveAt('whs/wholesale-out/detail');
  const weight = await screen.findByLabelText('基本数量');
  await user.clear(weight);
  await user.type(weight, '4');
  await press('确定');
  await waitFor(() => expect(lines()).toMatchObject([{ itemUseQty: 1, itemQty: 4, itemUsePrice: 12, itemMoney: 12 }]));
});

test('the next sale begins without the remark of the one before', async () => {
  await renderApp('whs/wholesale-out/order', { user: staff, state: { wholesaleOut: unfinished as never } });
  const remark = await screen.findByPlaceholderText<HTMLInputElement>('输入单据备注');
  await user.type(remark, '早点送');
  expect(remark.value).toBe('早点送');
  const sale = draftOf(wholesaleOutSlice);
  expect(sale.get().order.orderMemo).toBe('早点送');
  act(() => sale.set(wholesaleOutSlice.initialState));
  expect(remark.value).toBe('');
});

test('who sells without seeing prices notes what the client pays', async () => {
  const { store } = await renderApp('whs/wholesale-out/order', {
    below: ['dealer/home'],
    user: { branchNum: 2, privileges: ['批发销售单制单'] },
    state: { wholesaleOut: unfinished as never },
  });
  await press('付款信息');
  await user.type(await screen.findByLabelText('付款金额(¥)'), '50');
  await user.type(await screen.findByLabelText('折扣金额(¥)'), '1');
  await press('确定');
  await arriveAt('whs/wholesale-out/order');
  expect(store.getState().wholesaleOut.order.payMoney).toBe(50);
  await screen.findByText('现金 ¥50.00 · 折扣 ¥1.00');
});

test('the credit of a client that can’t be read isn’t shown as 0, and can be read again', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'client.money.read', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await renderApp('whs/wholesale-out/order', { backOffice, user: staff, state: { wholesaleOut: unfinished as never } });
  const credit = () => screen.getByText('信用额度').parentElement!.textContent;
  await screen.findByText('系统繁忙');
  expect(credit()).toBe('信用额度--');
  await answer('系统繁忙', '重试');
  await waitFor(() => expect(credit()).toMatch(/¥[\d,.]+$/));
});

test.each([
  [LIST, '批发销售单制单'],
  ['whs/wholesale-inner/orders', '售后申请编辑'],
] as const)('%s offers a new document only to those who may make it', async (route, right) => {
  const app = await renderApp(route, { below: ['dealer/home'], user: { branchNum: 2, privileges: [right] } });
  expect(await screen.findByText('新增')).toBeTruthy();
  app.unmount();
  await renderApp(route, { below: ['dealer/home'], user: { branchNum: 2, privileges: [] } });
  await screen.findByText(/^已显示全部|^暂无数据/);
  expect(screen.queryByText('新增')).toBeNull();
});
