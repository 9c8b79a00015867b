import { act, screen, waitFor } from '@testing-library/react';
import { countOrderFields, newHeader, withMission, withMissionGoods } from '#/screens/vio/stock-taking/countHeader';
import { countScopes } from '#/screens/vio/stock-taking/countScopes';
import { unbroken } from '#/services/documents/quantityText';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { saveCountedLine } from '#/trade/stock/count/countDocument';
import { countedUnits } from '#/trade/stock/count/countedUnits';
import type { CountingTask } from '#/trade/stock/count/countingTaskService';
import { emptyCount } from '#/trade/stock/count/stockTaking';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, pressButton, pressRow, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('a count from its first tap to its result, by list, search and editor', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('vio/stock-taking/list', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
  });
  const order = () => store.getState().stockTaking.order;
  await waitFor(() => expect(store.getState().stockTaking).toMatchObject({ loading: false, count: 1 }));
  await press('功能');
  await press('新增盘点');
  await arriveAt('vio/stock-taking/preselect');
  await pressButton('确定');
  await arriveAt('vio/stock-taking/goods');
  await pressButton('添加');
  await waitFor(() => expect(order().details).toMatchObject([{ itemUseQty: 1 }]));
  // A reverted press isn't a count of 0.
  await pressButton('减少');
  await waitFor(() => expect(order().details).toEqual([]));
  await pressButton('添加');
  await waitFor(() => expect(order().details).toMatchObject([{ itemUseQty: 1 }]));

  // A new remark doesn't change the count.
  await press(order().details[0]!.itemName);
  await arriveAt('vio/stock-taking/detail');
  await user.type(await screen.findByPlaceholderText('输入备注'), '破损');
  await pressButton('确定');
  await arriveAt('vio/stock-taking/goods');
  expect(order().details).toMatchObject([{ itemUseQty: 1, itemMemo: '破损' }]);

  await press('清单');
  await arriveAt('vio/stock-taking/order');
  await pressButton('保存');
  await answer('请确认是否保存盘点单?');
  await arriveAt('common/result');
  await waitFor(() => expect(order()).toEqual(emptyCount));
  expect(store.getState().stockTaking.drafts).toEqual([]);
  await press(/^盘点单.+ 待审核$/);
  await arriveAt('vio/stock-taking-orders/order');
  act(() => navigationRef.goBack());
  await press('继续操作');
  await arriveAt('vio/stock-taking/list');
  const [saved] = backOffice.world.documents('stockTaking').find({ limit: 1 });
  expect(backOffice.world.documents('stockTaking').read(saved!.orderFid).details).toMatchObject([
    { itemUseQty: 1, itemMemo: '破损' },
  ]);
});

test('a count only begins with its storehouse and the goods of its task, which are read again if need be', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'storehouse/find', drop: 'reply', times: 1 });
  const { store } = await renderApp('vio/stock-taking/list', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
  });
  await waitFor(() => expect(store.getState().stockTaking).toMatchObject({ loading: false, count: 1 }));
  await pressButton('新增盘点');
  // Without a storehouse no count can begin.
  await pressRow('盘点仓库');
  await waitFor(() => expect(store.getState().stockTaking.storehouses.length).toBeGreaterThan(0));
  await press('盘点任务');
  await arriveAt('vio/stock-taking/missions');
  backOffice.faults.push({ path: 'checkOrderMiss/read', reply: { code: 1, msg: '系统繁忙' }, times: 2 });
  await press(/^PM/);
  await pressButton('确定');
  await answer('系统繁忙');
  await pressButton('确定');
  await answer('系统繁忙');
  await pressButton('确定');
  await arriveAt('vio/stock-taking/goods');
  expect(store.getState().stockTaking.order.itemNums.length).toBeGreaterThan(0);
});

test('a new count that is continued still has its pictures and its remark', async () => {
  const photo = { id: 'a', itemNum: 0, url: 'file:a', deleted: false, local: { name: 'a.jpg', mime: 'image/jpeg' } };
  const details = [{ itemNum: 1, itemName: '苹果', itemUnit: '个', itemUseUnit: '个', itemUseRate: 1, itemUseQty: 3 }];
  const begun = {
    ...emptyCount,
    branchNum: 11,
    storehouseNum: 111,
    storehouseName: '主仓库',
    checkOrderUnit: '基本单位',
  };
  const { store } = await renderApp('vio/stock-taking/list', {
    below: ['dealer/home'],
    user: { branchNum: 11 },
    state: { stockTaking: { drafts: [{ ...begun, details, orderMemo: '冷库', photos: [photo] } as never] } },
  });
  await waitFor(() => expect(store.getState().stockTaking).toMatchObject({ loading: false, count: 1 }));
  await press('未完成单据');
  await arriveAt('vio/stock-taking/goods');
  expect(store.getState().stockTaking).toMatchObject({ photos: [photo], order: { orderMemo: '冷库', details } });
});

test('a count of a category opens with its goods', async () => {
  const details = [{ itemNum: 1, itemName: '苹果', itemUnit: '个', itemUseUnit: '个', itemUseRate: 1, itemUseQty: 3 }];
  const place = { branchNum: 11, storehouseNum: 111, checkOrderUnit: '基本单位' };
  const begun = { ...emptyCount, ...place, checkOrderScope: '类别盘点', category: [{ categoryCode: '0202' }], details };
  const { store } = await renderApp('vio/stock-taking/list', {
    below: ['dealer/home'],
    user: { branchNum: 11 },
    state: { stockTaking: { drafts: [begun as never] } },
  });
  await waitFor(() => expect(store.getState().stockTaking).toMatchObject({ loading: false, count: 1 }));
  await press('未完成单据');
  await arriveAt('vio/stock-taking/goods');
  await screen.findAllByRole('button', { name: '添加' });
  expect(screen.queryByText('叶菜')).toBeNull();
});

test('a saved order opens under its lock, with what the device had counted; its counts outlive a lost save', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('stockTaking');
  const { orderFid } = orders.find({ orderState: 1, branchNum: 11 })[0]!;
  const [line] = orders.read(orderFid).details;
  // Such a task names goods, but its orders hold any.
  const tasks = backOffice.world.documents('countingTask');
  const [task] = tasks.find({ limit: 1 });
  tasks.note(task!.orderFid, { orderScope: '自定义盘点' });
  orders.note(orderFid, { checkOrderMissionFid: task!.orderFid });
  const draft = {
    ...emptyCount,
    orderFid,
    checkOrderLastEditTime: '2999',
    details: [{ ...line, itemUseQty: 77, itemQty: 77 * line.itemUseRate }],
  };
  const { store } = await renderApp('vio/stock-taking/list', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
    state: { stockTaking: { drafts: [draft] } },
  });
  await screen.findByText(orderFid);
  // Another user saves the order while the list is open.
  orders.note(orderFid, { checkOrderLastEditTime: '3000' });
  await press(orderFid);
  await answer(/但单据之后已被修改/, '继续本机数据');
  await arriveAt('vio/stock-taking/order');
  expect(store.getState().lockOrder.locks.size).toBe(1);
  const { order } = store.getState().stockTaking;
  expect([order.details[0]!.itemUseQty, order.itemNums]).toEqual([77, []]);
  backOffice.faults.push({ path: 'saveList', drop: 'request', times: 1 });
  await pressButton('保存');
  await answer('请确认是否保存盘点单?');
  await answer(/可能已提交/);
  expect(store.getState().stockTaking.drafts).toMatchObject([{ orderFid, details: [{ itemUseQty: 77 }] }]);

  await scanCode(String(line.itemBarcodes).split(',')[0]!);
  await arriveAt('vio/stock-taking/detail');
});

test('who goes on with a saved order after a lost reply is asked nothing about the own save', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('stockTaking');
  const { orderFid } = orders.find({ orderState: 1, branchNum: 11 })[0]!;
  const { store } = await renderApp('vio/stock-taking/list', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
  });
  await press(orderFid);
  await arriveAt('vio/stock-taking/order');
  const [first] = store.getState().stockTaking.order.details;
  act(() => saveCountedLine({ ...first!, itemUseQty: 77, itemQty: 77 * (first!.itemUseRate ?? 1) }));
  backOffice.faults.push({ path: 'saveList', drop: 'reply', times: 1 });
  await pressButton('保存');
  await answer('请确认是否保存盘点单?');
  await answer(/可能已提交/);
  act(() => navigate('vio/stock-taking/list'));
  await arriveAt('vio/stock-taking/list');
  await press(orderFid);
  await arriveAt('vio/stock-taking/order');
  expect(orders.read(orderFid).details[0]).toMatchObject({ itemUseQty: 77 });
  await pressButton('保存');
  await answer('请确认是否保存盘点单?');
  await arriveAt('common/result');
});

test('what another phone has counted in the same order since it was opened stays, and is seen first', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('stockTaking');
  const { orderFid } = orders.find({ orderState: 1, branchNum: 11 }, ({ details }) => details.length > 1)[0]!;
  const [own, theirs, ...others] = orders.read(orderFid).details;
  const counted = (line: Fields, itemUseQty: number) => ({
    ...line,
    itemUseQty,
    itemQty: itemUseQty * line.itemUseRate,
  });
  const { store } = await renderApp('vio/stock-taking/list', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
  });
  await press(orderFid);
  await arriveAt('vio/stock-taking/order');
  const [first] = store.getState().stockTaking.order.details;
  act(() => saveCountedLine(counted(first!, 77) as typeof first & object));
  orders.save({ details: [own, counted(theirs, 55), ...others], orderMemo: '冷库已盘' }, { id: orderFid });
  const save = async () => {
    await pressButton('保存');
    await answer('请确认是否保存盘点单?');
  };
  await save();
  await answer('单据已在别处修改，请核对后再提交');
  await save();
  await arriveAt('common/result');
  const { details, orderMemo } = orders.read(orderFid);
  expect(details).toMatchObject([{ itemUseQty: 77 }, { itemUseQty: 55 }, ...others.map(() => ({}))]);
  expect(orderMemo).toBe('冷库已盘');

  // Another user merges the order. The counts made here since become an order of their own.
  await press('继续操作');
  await press(orderFid);
  await arriveAt('vio/stock-taking/order');
  act(() => saveCountedLine(counted(store.getState().stockTaking.order.details[0]!, 78) as typeof first & object));
  orders.remove(orderFid);
  await save();
  await answer(`单据${orderFid}已被删除，再次保存会生成新单据`);
  await save();
  await arriveAt('common/result');
  const [made] = orders.find({ limit: 1 });
  expect(orders.read(made!.orderFid).details).toMatchObject([{ itemNum: own.itemNum, itemUseQty: 78 }]);
  await waitFor(() => expect(store.getState().stockTaking.drafts).toEqual([]));
});

test('a line that two phones have counted isn’t replaced before both counts are named, and then without a word', async () => {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('stockTaking');
  const { orderFid } = orders.find({ orderState: 1, branchNum: 11 })[0]!;
  const [line, weighed, ...others] = orders.read(orderFid).details;
  const counts = (itemUseQty: number) => ({ itemUseQty, itemQty: itemUseQty * line.itemUseRate });
  const { store } = await renderApp('vio/stock-taking/list', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11 },
  });
  await press(orderFid);
  await arriveAt('vio/stock-taking/order');
  const [first, second] = store.getState().stockTaking.order.details;
  act(() => saveCountedLine({ ...first!, ...counts(77) }));
  // Goods may be weighed without counting their pieces.
  act(() => saveCountedLine({ ...second!, itemUseQty: 0, itemQty: 8.5 }));
  const theirs = { ...weighed, itemUseQty: 0, itemQty: 9.25 };
  orders.save({ details: [{ ...line, ...counts(55) }, theirs, ...others] }, { id: orderFid });
  const save = async () => {
    await pressButton('保存');
    await answer('请确认是否保存盘点单?');
  };
  await save();
  const named = ({ itemName }: typeof line, now: string, held: string) =>
    `${itemName}：现为${unbroken(now)}，保留您的修改则为${unbroken(held)}`;
  const { itemUseUnit } = line;
  const both = [
    named(line, `55${itemUseUnit}`, `77${itemUseUnit}`),
    named(weighed, `9.25${weighed.itemUnit}`, `8.5${weighed.itemUnit}`),
  ];
  await answer(`单据已在别处修改，请核对后再提交 ${both.join(' ')}`);
  await save();
  await arriveAt('common/result');
  expect(orders.read(orderFid).details[0]).toMatchObject(counts(77));
});

test('goods that are counted in pieces and weighed keep both while one of them is corrected', async () => {
  const item = { itemNum: 1, itemCode: '1', itemName: '奶酪', itemUnit: '公斤', itemUseUnit: '只', itemUseRate: 2 };
  const { store } = await renderApp('vio/stock-taking/detail', {
    params: { item: { ...item, itemAssistUnit: '只' } },
    state: { setting: { enableAssistQty: true, enableAssistUnitAsUseUnit: true } },
  });
  const pieces = await screen.findByLabelText('盘点数量(只)');
  const weight = screen.getByLabelText('基本数量(公斤)');
  await user.type(pieces, '4');
  await user.clear(weight);
  await user.type(weight, '0');
  await user.click(pieces);
  expect(weight).toHaveProperty('value', '8');
  await user.clear(weight);
  await user.type(weight, '0.5{Backspace}{Backspace}{Backspace}7{Backspace}10');
  expect(pieces).toHaveProperty('value', '4');
  await user.clear(pieces);
  await user.type(pieces, '16{Backspace}{Backspace}6');
  await pressButton('确定');
  expect(store.getState().stockTaking.order.details).toMatchObject([{ itemUseQty: 6, itemQty: 15, itemUseRate: 2.5 }]);
});

test('goods that were weighed before their pieces were counted keep the weight, and tell an earlier one', async () => {
  const item = { itemNum: 1, itemCode: '1', itemName: '奶酪', itemUnit: '公斤', itemUseUnit: '只', itemUseRate: 2 };
  const { store } = await renderApp('vio/stock-taking/detail', {
    params: { item: { ...item, itemAssistUnit: '只', itemUseQty: 0, itemQty: 30 } },
    state: { setting: { enableAssistQty: true, enableAssistUnitAsUseUnit: true } },
  });
  await screen.findByText('0只/30公斤');
  await user.type(await screen.findByLabelText('基本数量(公斤)'), '15');
  await user.type(screen.getByLabelText('盘点数量(只)'), '12');
  await pressButton('确定');
  expect(store.getState().stockTaking.order.details).toMatchObject([{ itemUseQty: 12, itemQty: 15 }]);
});

test.each<[string, () => Promise<void>]>([
  ['the first press says so again', () => pressButton('确定')],
  ['who returns to the field has seen it', () => user.click(screen.getByLabelText('基本数量(公斤)'))],
])('of a number that is too large no digit counts, and the one before it stays: %s', async (_, notice) => {
  const item = { itemNum: 1, itemCode: '1', itemName: '奶酪', itemUnit: '公斤', itemUseUnit: '箱', itemUseRate: 2 };
  const { store } = await renderApp('vio/stock-taking/detail', { params: { item } });
  const boxes = await screen.findByLabelText('盘点数量(箱)');
  const kilograms = screen.getByLabelText('基本数量(公斤)');
  await user.type(boxes, '5');
  await user.clear(kilograms);
  await user.type(kilograms, '2000000');
  expect([boxes, kilograms]).toMatchObject([{ value: '5' }, { value: '10' }]);
  await notice();
  expect(store.getState().stockTaking.order.details).toEqual([]);
  await pressButton('确定');
  expect(store.getState().stockTaking.order.details).toMatchObject([{ itemUseQty: 5, itemQty: 10 }]);
});

test('scans find lines without a network, add one each, or ask how much there is', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(
    ({ itemCostMode, posItemGrades, itemBarcode }) =>
      itemCostMode !== '手工指定' && !posItemGrades && itemBarcode?.startsWith('69'),
  )!;
  const { store } = await renderApp('vio/stock-taking/list', { below: ['dealer/home'], backOffice });
  await waitFor(() => expect(store.getState().stockTaking).toMatchObject({ loading: false, count: 1 }));
  store.dispatch({
    type: 'stockTaking/setState',
    payload: { order: { ...emptyCount, checkOrderUnit: '基本单位', branchNum: 11, storehouseNum: 111 } },
  });
  store.dispatch({ type: 'preferences/setItem', payload: { enableScanMode: true, stockTakingAdd: true } });
  act(() => navigate('vio/stock-taking/scan-result', {}));
  await screen.findByText('规格：');
  const counted = () => store.getState().stockTaking.order.details.map(({ itemUseQty }) => itemUseQty);

  await scanCode(goods.itemBarcode!);
  // A refused number isn't replaced by the one typed before.
  const field = await screen.findByLabelText('盘点数量：');
  await user.type(field, '1000000');
  await pressButton('确定');
  expect(counted()).toEqual([]);
  await user.clear(field);
  await user.type(field, '5');
  await pressButton('确定');
  await waitFor(() => expect(counted()).toEqual([5]));
  // A line that was removed in the list doesn't return with the next count.
  const [taken] = store.getState().stockTaking.order.details;
  act(() => void store.dispatch({ type: 'stockTaking/removeItem', payload: taken }));
  await press('盘点数量：');
  await user.type(await screen.findByLabelText('盘点数量：'), '5');
  await pressButton('确定');
  await waitFor(() => expect(counted()).toEqual([5]));
  store.dispatch({ type: 'preferences/setItem', payload: { enableScanAddMode: true } });
  await scanCode(goods.itemBarcode!);
  await waitFor(() => expect(counted()).toEqual([6]));

  await scanCode('404');
  await screen.findByText('条码404无匹配商品');
  act(() => void store.dispatch({ type: 'stockTaking/setState', payload: { count: 0.4 } }));
  await scanCode('404');
  await screen.findByText('商品档案更新失败，请重新下载');
});

test('scanned boxes and their loose pieces add up, also where the box is the assist unit', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(
    ({ itemUnit, itemAssistUnit }) => itemUnit === '瓶' && itemAssistUnit === '箱',
  )!;
  const { store } = await renderApp('vio/stock-taking/list', { below: ['dealer/home'], backOffice });
  await waitFor(() => expect(store.getState().stockTaking).toMatchObject({ loading: false, count: 1 }));
  const order = { ...emptyCount, checkOrderUnit: '库存单位', branchNum: 11, storehouseNum: 111 };
  store.dispatch({ type: 'stockTaking/setState', payload: { order } });
  store.dispatch({ type: 'preferences/setItem', payload: { enableScanMode: true, stockTakingAdd: true } });
  act(() => navigate('vio/stock-taking/scan-result', {}));
  await screen.findByText('规格：');
  const { itemInventoryRate: rate = 0 } = goods;
  let [boxes, bottles] = [0, 0];
  for (const [field, typed] of [
    ['基本数量：', 5],
    ['盘点数量：', 2],
    ['盘点数量：', 1],
  ] as const) {
    await scanCode(goods.itemBarcode!);
    await user.type(await screen.findByLabelText(field), String(typed));
    await pressButton('确定');
    if (field === '基本数量：') bottles += typed;
    else boxes += typed;
    const itemQty = boxes * rate + bottles;
    const itemUseQty = expect.closeTo(itemQty / rate, 8);
    await waitFor(() => expect(store.getState().stockTaking.order.details).toMatchObject([{ itemQty, itemUseQty }]));
  }
});

/** Searches goods in an order that is being counted. */
async function searchCounted(backOffice: BackOffice, words: string, begun: object) {
  const { store } = await renderApp('vio/stock-taking/list', { below: ['dealer/home'], backOffice });
  await waitFor(() => expect(store.getState().stockTaking).toMatchObject({ loading: false, count: 1 }));
  const order = { ...emptyCount, branchNum: 11, storehouseNum: 1101, ...begun };
  act(() => void store.dispatch({ type: 'stockTaking/setState', payload: { order } }));
  act(() => navigate('vio/stock-taking/search'));
  await arriveAt('vio/stock-taking/search');
  await user.type(await screen.findByRole('textbox'), words);
  return () => store.getState().stockTaking.order.details;
}

test('a branch that counts a kit by one of its parts goes on from the count of the kit', async () => {
  const backOffice = createBackOffice();
  const [kit] = backOffice.world.goods;
  const part = backOffice.world.goods.find(({ itemType }) => itemType === 9)!;
  Object.assign(part, { itemNumFather: kit!.itemNum });
  const details = [{ ...kit, itemUseUnit: kit!.itemUnit, itemUseRate: 1, itemUseQty: 5, itemQty: 5 }];
  const counted = await searchCounted(backOffice, part.itemName, { details });
  await pressButton('增加');
  await waitFor(() => expect(counted()).toMatchObject([{ itemNum: kit!.itemNum, itemUseQty: 6 }]));
});

test('goods that are kept by lot aren’t counted without one because their lots can’t be read', async () => {
  const backOffice = createBackOffice();
  const { goods, lots } = backOffice.world;
  const { itemNum, storehouseNum, lotNumber } = lots[0]!;
  const { itemName } = goods.find((each) => each.itemNum === itemNum)!;
  const counted = await searchCounted(backOffice, itemName, { storehouseNum });
  backOffice.faults.push({ path: 'findItemLots', reply: { code: 1, msg: '系统繁忙' }, times: 1 });
  await pressButton('添加');
  await answer('系统繁忙');
  await pressButton('添加');
  await press(new RegExp(`^${lotNumber}`));
  await waitFor(() => expect(counted()).toMatchObject([{ itemNum, itemLotNumber: lotNumber, itemUseQty: 1 }]));
});

test('weighed pieces stay what they are when their lot is named after the count', async () => {
  const backOffice = createBackOffice();
  const { goods, lots } = backOffice.world;
  const { itemNum, storehouseNum, lotNumber } = lots.find((lot) => lot.lotAmount > 0 && lot.storehouseNum === 111)!;
  const cheese = Object.assign(goods.find((each) => each.itemNum === itemNum)!, { itemAssistUnit: '只' });
  const weighed = { itemUseUnit: '只', itemUseRate: 2.5, itemUseQty: 4, itemQty: 10 };
  const item = { ...cheese, ...weighed };
  const counted = await searchCounted(backOffice, cheese.itemName, { storehouseNum, details: [item] });
  act(() => navigate('vio/stock-taking/detail', { item }));
  await screen.findByText(/^标准售价/);
  await press('批次');
  await arriveAt('common/select-lot');
  await press(lotNumber);
  await arriveAt('vio/stock-taking/detail');
  await pressButton('确定');
  await waitFor(() => expect(counted()).toMatchObject([{ ...weighed, itemLotNumber: lotNumber }]));
  expect(counted()[0]!.hasUnitError).toBeUndefined();
});

test.each([
  ['', '10001', ['生鲜', '百货'], '单品盘点 类别盘点 全场盘点'],
  ['生鲜', '10001', ['生鲜', '百货'], '单品盘点 类别盘点'],
  ['生鲜,百货', '4344', ['生鲜', '百货'], '单品盘点 类别盘点 全场盘点 部门盘点'],
  ['', '4301', ['生鲜'], '单品盘点 类别盘点 全场盘点 直销盘点'],
  ['', '4301', undefined, '单品盘点 类别盘点'],
])('a user of %p in account set %s may count', (appUserDepartment, bookCode, departments, expected) => {
  expect(countScopes({ appUserDepartment, bookCode }, departments).join(' ')).toBe(expected);
});

const task = {
  checkOrderMissionFid: 'PR1',
  storehouseNum: 5,
  storehouseName: '冷库',
  checkOrderUnit: '配送单位',
  checkOrderScope: '类别盘点',
  itemNums: [7],
  checkOrderExtendParam: { filterSleep: true },
} as CountingTask;
test('a task says what its orders count; one that was chosen meanwhile wins', () => {
  const header = withMission({ ...newHeader(undefined), checkOrderSnapshot: true }, task);
  expect(countOrderFields(withMissionGoods(header, task), [])).toMatchObject({
    checkOrderMissionFid: 'PR1',
    storehouseName: '冷库',
    checkOrderScope: '单品盘点',
    checkOrderSnapshot: false,
    itemNums: [7],
  });
  expect(withMissionGoods(header, { ...task, checkOrderScope: '自定义盘点' }).itemNums).toEqual([]);
  expect(withMissionGoods(header, { ...task, checkOrderMissionFid: 'PR2' })).toBe(header);
  expect(withMission(header, undefined)).toMatchObject({ mission: undefined, storehouseNum: 5, itemNums: [] });
});

const line = { itemCode: '1', itemUseUnit: '箱', itemUseRate: 12 };
const goods = {
  itemNum: 1,
  itemName: '苹果',
  itemCode: '1',
  itemUnit: '个',
  itemAssistUnit: '袋',
  itemAssistRate: 5,
  itemTransferUnit: '箱',
  itemTransferRate: 12,
  itemInventoryUnit: '盒',
  itemInventoryRate: 6,
};
test.each([
  ['without a record', {}, undefined, false, '箱'],
  ['of another code', {}, { ...goods, itemCode: '2' }, false, '箱'],
  ['kept by lot', { itemCostMode: '手工指定' }, goods, false, '箱'],
  ['with packs', {}, goods, false, '箱 盒 个'],
  ['in assist units', {}, goods, true, '袋 个'],
])('goods %s are counted in %s', (_, more, record, enableAssistUnit, expected) => {
  const units = countedUnits({ ...line, ...more }, record, { setting: { enableAssistUnit }, branchRdc: true });
  expect(units.map(({ label }) => label).join(' ')).toBe(expected);
});
