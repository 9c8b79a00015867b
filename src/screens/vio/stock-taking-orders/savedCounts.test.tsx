import { act, screen, waitFor } from '@testing-library/react';
import { unbroken } from '#/services/documents/quantityText';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, onDay, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const PENDING = { orderState: 1, branchNum: 11 };
const open = { below: ['dealer/home'], user: { branchNum: 11 } };

/** Returns a back office with one of its pending counts. */
function prepare() {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('stockTaking');
  const { orderFid } = orders.find(PENDING)[0]!;
  const { details } = orders.read(orderFid);
  return { backOffice, orders, orderFid: orderFid as string, line: details[0] };
}

test('a saved count is corrected line by line and audited; a remark alone changes no quantity', async () => {
  const { backOffice, orders, orderFid, line } = prepare();
  const { store } = await renderApp('vio/stock-taking-orders/orders', { ...open, backOffice });
  await press(orderFid);
  await arriveAt('vio/stock-taking-orders/order');
  expect(store.getState().lockOrder.locks.size).toBe(1);
  const change = async (field: string, text: string) => {
    await press(line.itemName);
    await arriveAt('vio/stock-taking-orders/detail');
    await user.type((await screen.findAllByLabelText(field)).at(-1)!, text);
    await pressButton('确定');
    await arriveAt('vio/stock-taking-orders/order');
  };
  await press(line.itemName);
  await arriveAt('vio/stock-taking-orders/detail');
  await user.click(await screen.findByRole('switch', { name: '累加' }));
  // The switch isn't a typed value, so there is no question.
  act(() => navigationRef.goBack());
  await arriveAt('vio/stock-taking-orders/order');
  await change('备注', '缺角');
  await pressButton('保存');
  await answer('请确认是否保存盘点单?');
  await arriveAt('common/result');
  expect(orders.read(orderFid).details[0]).toMatchObject({ itemMemo: '缺角', itemUseQty: line.itemUseQty });
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));

  await press('继续操作');
  await press(orderFid);
  await arriveAt('vio/stock-taking-orders/order');
  await change(`盘点数量(${line.itemUseUnit})`, '0');
  await pressButton('审核');
  await answer('请确认是否审核盘点单?');
  await arriveAt('common/result');
  const audited = orders.read(orderFid);
  expect([audited.orderState, audited.details[0].itemUseQty]).toEqual([2, 0]);
});

test('who may not count can only look; a gateway that gives up is no failure', async () => {
  const { backOffice, orderFid } = prepare();
  const { store } = await renderApp('vio/stock-taking-orders/orders', { ...open, backOffice });
  const { user: signedIn } = store.getState();
  await press(orderFid);
  await arriveAt('vio/stock-taking-orders/order');
  backOffice.faults.push({ path: 'saveList', status: 504, times: 1 });
  await pressButton('保存');
  await answer('请确认是否保存盘点单?');
  await screen.findByText('单据正在处理中');
  await press('继续操作');
  await arriveAt('vio/stock-taking-orders/orders');

  const privileges = signedIn.privileges.filter((name) => name !== '库存盘点');
  act(() => void store.dispatch({ type: 'user/setUser', payload: { ...signedIn, privileges } }));
  await press(orderFid);
  await arriveAt('vio/stock-taking-orders/order');
  for (const name of ['保存', '审核']) {
    expect(screen.getAllByRole('button', { name }).at(-1)!.getAttribute('aria-disabled')).toBe('true');
  }
});

test('a remark on a line that nobody has counted is no count; a new lot brings its unit and its date', async () => {
  onDay('2026-12-24');
  const { backOffice, orders, orderFid, line } = prepare();
  const goods = backOffice.world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  // The cost of a lot may be unknown.
  for (const lot of backOffice.world.lots) Object.assign(lot, { lotCostPrice: null });
  const inLots = { ...goods, orderDetailNum: 2, itemUseUnit: goods.itemUnit, itemUseRate: 1, itemUseQty: 32 };
  const details = [
    { ...line, itemUseQty: null, itemQty: null },
    { ...inLots, itemQty: 32, itemProductDate: '2026-01-01' },
  ];
  backOffice.world.stock.set(`${orders.read(orderFid).storehouseNum}/${goods.itemNum}`, 24);
  orders.save({ details }, { id: orderFid });
  await renderApp('vio/stock-taking-orders/orders', { ...open, backOffice });
  await press(orderFid);
  await arriveAt('vio/stock-taking-orders/order');
  await press(line.itemName);
  await arriveAt('vio/stock-taking-orders/detail');
  await user.type((await screen.findAllByLabelText('备注')).at(-1)!, '缺角');
  await pressButton('确定');
  await arriveAt('vio/stock-taking-orders/order');
  await press(goods.itemName);
  await press('选择批次');
  await press('20261221');
  await screen.findByText('20261221');
  await pressButton('确定');
  await arriveAt('vio/stock-taking-orders/order');
  await pressButton('保存');
  await answer('请确认是否保存盘点单?');
  await arriveAt('common/result');
  const { body } = backOffice.requests.find(({ path }) => path.endsWith('saveList'))!;
  const [remarked, inNewLot] = (body as { details: Record<string, unknown>[] }).details;
  expect(remarked).toMatchObject({ itemMemo: '缺角' });
  expect(remarked).not.toHaveProperty('itemQty');
  expect(inNewLot).toMatchObject({ itemUseQty: 2, itemUseRate: 16, itemQty: 32, itemPhaseQty: 0.5 });
  expect(inNewLot!.itemProductDate).not.toBe('2026-01-01');
});

test('bottles and boxes of a saved count add up, and goods that were only weighed count as their weight', async () => {
  const { backOffice, orders, orderFid } = prepare();
  const { goods } = backOffice.world;
  const { itemUnit, itemAssistUnit, ...water } = goods.find((one) => one.itemAssistUnit === '箱')!;
  const [cheese, milk] = goods
    .filter((one) => one.itemNum !== water.itemNum)
    .map(({ itemNum, itemName, itemCode }) => ({ itemNum, itemName, itemCode, itemUseRate: 2, itemUseQty: 0 }));
  const details = [
    {
      ...{ itemNum: water.itemNum, itemName: water.itemName, itemCode: water.itemCode, itemUnit, itemAssistUnit },
      ...{ itemUseUnit: '箱', itemUseRate: 24, itemUseQty: 1, itemQty: 24 },
    },
    { ...cheese, itemUnit: '公斤', itemAssistUnit: '只', itemUseUnit: '只', itemQty: 30 },
    { ...milk, itemUnit: '盒', itemUseUnit: '提', itemQty: 0 },
  ];
  orders.save({ details }, { id: orderFid });
  const setting = { enableAssistUnit: true };
  await renderApp('vio/stock-taking-orders/orders', { ...open, backOffice, state: { setting } });
  await press(orderFid);
  await arriveAt('vio/stock-taking-orders/order');
  await press(water.itemName);
  await user.click(await screen.findByRole('switch', { name: '累加' }));
  await user.type(screen.getByLabelText(`基本数量(${itemUnit})`), '5');
  expect(screen.getByLabelText('盘点数量(箱)')).toHaveProperty('value', '0.208');
  await pressButton('确定');
  await arriveAt('vio/stock-taking-orders/order');
  await press(water.itemName);
  await user.type(await screen.findByLabelText('盘点数量(箱)'), '2');
  await pressButton('确定');
  await arriveAt('vio/stock-taking-orders/order');
  await screen.findByText('3.208箱');
  screen.getByText('30公斤');
  await pressButton('审核');
  await screen.findByText((text) => text.replaceAll('\u2060', '') === '品项：2，数量：3.208箱 + 30公斤');
  screen.getByText(`盘点数量为0：${milk!.itemName}`);
});

test('what an audit takes out of the stock is named before it, and two counts of one storehouse are merged', async () => {
  const backOffice = createBackOffice();
  const { goods, stock, documents } = backOffice.world;
  const { itemNum, itemName, itemCode, itemUnit } = goods[0]!;
  const line = { itemNum, itemName, itemCode, itemUseUnit: itemUnit, itemUseRate: 1, itemUseQty: 10, itemQty: 10 };
  const others = goods.slice(1, 3).map((each) => ({ ...line, itemNum: each.itemNum, itemName: each.itemName }));
  const inBoxes = { ...line, itemUseUnit: '大箱', itemUseRate: 5, itemUseQty: 2 };
  const [one, two] = others.map((other, i) => {
    const none = { ...others[0]!, itemUseQty: 0, itemQty: 0 };
    const details = i ? [inBoxes, other, none] : [line, other];
    const order = { branchNum: 11, storehouseNum: 1101, details };
    return documents('stockTaking').save(order, { creator: '小林' }).orderFid as string;
  });
  const elsewhere: string = documents('stockTaking').save(
    { branchNum: 11, storehouseNum: 1102, details: [line] },
    { creator: '小林' },
  ).orderFid;
  stock.set(`1101/${itemNum}`, 32.3611);
  for (const other of others) stock.set(`1101/${other.itemNum}`, 10);
  await renderApp('vio/stock-taking-orders/orders', { ...open, backOffice });
  await press(one!);
  await arriveAt('vio/stock-taking-orders/order');
  await screen.findByText(`盈亏数量：-22.3611${itemUnit}`);
  screen.getByText(unbroken(`-22.3611${itemUnit}`));
  await pressButton('审核');
  await screen.findByText((text) => text.replaceAll('\u2060', '') === `盈亏数量：${itemName}(-22.361${itemUnit})`);
  await answer('请确认是否审核盘点单?', '取消');
  await pressButton('返回');
  await arriveAt('vio/stock-taking-orders/orders');

  await press('合并盘点单');
  const tick = async (name?: string) => user.click(await screen.findByRole('checkbox', { name: RegExp(name!) }));
  await tick(one);
  await press('合并');
  await answer('请选择多张盘点单');
  await tick(elsewhere);
  await press('合并');
  await answer('只能合并同一仓库的盘点单');
  await tick(elsewhere);
  await tick(two);
  await press('合并');
  // The orders are merged, although the reply is lost.
  backOffice.faults.push({ path: 'checkOrder/merge', drop: 'reply', times: 1 });
  await answer('确定要合并多张盘点单么', '确认');
  await screen.findByText(/^合并成功/);
  const [merged] = documents('stockTaking').find(PENDING);
  const { details } = documents('stockTaking').read(merged!.orderFid);
  expect(details.map(({ itemNum: each, itemQty }: typeof line) => [each, itemQty])).toEqual([
    [itemNum, 20],
    ...others.map((other) => [other.itemNum, 10]),
  ]);
});

test('counts that a colleague has merged meanwhile leave the list', async () => {
  const backOffice = createBackOffice();
  const counts = backOffice.world.documents('stockTaking');
  const make = () => counts.save({ branchNum: 11, storehouseNum: 1102, details: [] }, { creator: '小林' }).orderFid;
  const numbers: string[] = [make(), make()];
  await renderApp('vio/stock-taking-orders/orders', { ...open, backOffice });
  await press('合并盘点单');
  for (const name of numbers) await user.click(await screen.findByRole('checkbox', { name: RegExp(name) }));
  for (const name of numbers) counts.remove(name);
  await press('合并');
  await answer('确定要合并多张盘点单么', '确认');
  await answer(/不存在/);
  await waitFor(() => expect(screen.queryByText(numbers[0]!)).toBeNull());
});

test('a count that a colleague has deleted meanwhile leaves the list when it is pressed', async () => {
  const { backOffice } = await renderApp('vio/stock-taking-orders/orders', open);
  const counts = backOffice.world.documents('stockTaking');
  const { orderFid } = counts.find({ orderState: 1, limit: 1 })[0]!;
  await screen.findByText(orderFid);
  counts.remove(orderFid);
  await press(orderFid);
  await answer(`单据${orderFid}不存在`);
  await waitFor(() => expect(screen.queryByText(orderFid)).toBeNull());
});

test('a corrected count without prices, whose save got no reply, is saved again without a question about others', async () => {
  const backOffice = createBackOffice();
  const counts = backOffice.world.documents('stockTaking');
  const { itemNum, itemName, itemCode, itemUnit } = backOffice.world.goods[0]!;
  const line = {
    itemNum,
    itemName,
    itemCode,
    itemUnit,
    itemUseUnit: itemUnit,
    itemUseRate: 1,
    itemUseQty: 1,
    itemQty: 1,
  };
  const details = [{ ...line, orderDetailNum: 1 }];
  const { orderFid } = counts.save({ branchNum: 11, storehouseNum: 1101, details }, { creator: '小林' });
  await renderApp('vio/stock-taking-orders/orders', { ...open, backOffice });
  await press(orderFid);
  await arriveAt('vio/stock-taking-orders/order');
  await press(itemName);
  const quantity = await screen.findByLabelText(/^盘点数量/);
  await user.clear(quantity);
  await user.type(quantity, '2');
  await pressButton('确定');
  await arriveAt('vio/stock-taking-orders/order');
  backOffice.faults.push({ path: 'saveList', drop: 'reply', times: 1 });
  await pressButton('保存');
  await answer('请确认是否保存盘点单?');
  await answer(/可能已提交/);
  await pressButton('保存');
  await arriveAt('common/result');
  expect(counts.read(orderFid).details).toMatchObject([{ itemUseQty: 2 }]);
});
