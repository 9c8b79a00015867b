import { act, screen, waitFor, within } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { features } from '#/services/session/features';
import { setPreferences } from '#/services/session/preferences';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const shop = {
  branchNum: 11,
  branchName: '人民路店',
  branchs: [{ branchNum: 11, branchName: '人民路店', centerBranchNum: 2 }] as never,
  privileges: ['要货单制单', '要货单审核', '配送价查看'],
};
const begin = async (backOffice = createBackOffice(), more: object = {}) => {
  const app = await renderApp('vio/replenishment/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { ...shop, ...more },
  });
  await press('确定');
  await arriveAt('vio/replenishment/goods');
  return { ...app, backOffice, cart: () => app.store.getState().cart };
};

test('a shop orders by a press and by a scan, and its order is audited', async () => {
  const { cart, backOffice } = await begin();
  const orders = backOffice.world.documents('request');
  const before = orders.find({ limit: 1000 }).length;
  await user.click((await screen.findAllByLabelText('添加'))[1]!);
  await waitFor(() => expect(cart().details.length).toBe(1));

  const goods = backOffice.world.goods.find(
    ({ itemNum, itemName }) => itemName.startsWith('薯片') && !cart().details.some((line) => line.itemNum === itemNum),
  )!;
  await act(async () => deviceEvents.emit('onScanSuccess', goods.itemBarcode!));
  await arriveAt('vio/replenishment/detail');
  await user.clear(await screen.findByLabelText('要货数量'));
  await user.type(await screen.findByLabelText('要货数量'), '4');
  await press('确定');
  await arriveAt('vio/replenishment/goods');
  await waitFor(() => expect(cart().details.length).toBe(2));

  await press('购物车');
  await arriveAt('vio/replenishment/cart');
  await press(`规格：${goods.itemSpec}`);
  await arriveAt('vio/replenishment/detail');
  await pressButton('返回');
  await arriveAt('vio/replenishment/cart');
  await press(/^配送日期/);
  await press('确定');
  await press('审核');
  const question = await screen.findByRole('alertdialog');
  expect(within(question).queryByText(/已过/)).toBeNull();
  await answer(/请确认是否审核/);
  await arriveAt('vio/replenishment/result');
  expect(orders.find({ limit: 1000 })).toHaveLength(before + 1);
  expect(cart().details.length).toBe(0);
  await press(/^要货单YH.* 已审核$/);
  await arriveAt('vio/request-orders/order');
});

test('a product that is found by its name is ordered in its multiple, which is said', async () => {
  const { cart } = await begin();
  await pressButton('搜索');
  await screen.findByText('输入关键字查找');
  await user.type((await screen.findAllByPlaceholderText(/输入商品名称/)).at(-1)!, '可乐330');
  await press('可乐330ml');
  await user.type(await screen.findByLabelText('要货数量'), '{Backspace}3');
  await press('确定');
  await screen.findByText('已加入：可乐330ml 4箱 (按2的倍数订货)');
  expect(cart().details).toMatchObject([{ itemName: '可乐330ml', count: 4 }]);
});

test('what is ticked in the filter narrows the goods, now and at the next visit', async () => {
  const { store, backOffice } = await begin();
  await pressButton('筛选');
  await press('仅查看新品');
  await press('确定');
  await waitFor(() =>
    expect(backOffice.requests.findLast(({ path }) => path.includes('findShort'))?.body).toMatchObject({
      queryOnlyNew: true,
    }),
  );
  expect(store.getState().preferences.replenishOnlyNew).toBe(true);
});

test('somebody who works for one department finds no other in the filter', async () => {
  await begin(undefined, { appUserDepartment: '生鲜部' });
  await pressButton('筛选');
  await user.click(await within(await screen.findByLabelText('部门')).findByText('选择'));
  await screen.findByText('生鲜部');
  expect(screen.queryByText('食百部')).toBeNull();
});

test('goods that are found show their promotions, how well they sell, and their labels', async () => {
  const backOffice = createBackOffice();
  const milk = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  Object.assign(milk, {
    transferPromotions: [
      { quantityPriceType: 0, reserveItemUseQty: 10, quantitySpecialUsePrice: 30, quantitySpecialUseUnit: '箱' },
    ],
    outMoneyABC: 'A类',
    itemLabelList: [{ itemLabelNum: 1, itemLabelName: '冷链' }],
  });
  await renderApp('vio/replenishment/search', {
    backOffice,
    user: shop,
    state: { cart: { branchNum: 11, outBranchNum: 2 } },
  });
  await user.type(await screen.findByRole('textbox'), '纯牛奶200');
  await screen.findByText('起始数量10，特价30.00/箱');
  await screen.findByText('A类');
  await screen.findByText('冷链');
});

test('goods that belong to a kit are ordered with the whole kit', async () => {
  const backOffice = createBackOffice();
  const goods = (name: string) => backOffice.world.goods.find(({ itemName }) => itemName.startsWith(name))!;
  Object.assign(goods('水果礼盒'), { dcmRequestMultiple: 3 });
  Object.assign(goods('香梨'), { itemTransferUnit: '筐' });
  const { cart } = await begin(backOffice);
  await user.click((await screen.findAllByLabelText('添加'))[0]!);
  const sheet = within((await screen.findByText('香梨大果')).closest<HTMLElement>('[role=dialog]')!);
  expect(cart().details.length).toBe(0);
  // The sheet says why it has opened, and the press counts.
  sheet.getByText(/属于组合“水果礼盒/);
  expect(sheet.getAllByLabelText('减少')).toHaveLength(1);
  for (const add of sheet.getAllByLabelText('添加')) await user.click(add);
  // A second press on the cart hits the area beside the sheet, and must not close it.
  expect(screen.queryByRole('button', { name: '关闭弹窗' })).toBeNull();
  // In any units the sum of the parts fits the multiple of the kit.
  await user.click(sheet.getByText('确定'));
  await answer(/小计数量必须为3的倍数/);
  await user.click(sheet.getAllByLabelText('增加')[0]!);
  await user.click(sheet.getByText('确定'));
  await waitFor(() => expect(cart().details.length).toBe(4));
});

test('a scanned product that belongs to a kit is ordered with it, though its quantity stays as proposed', async () => {
  const { cart, backOffice } = await begin();
  const pear = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('香梨'))!;
  await screen.findAllByLabelText('添加');
  await scanCode(pear.itemBarcode!);
  await screen.findByLabelText('要货数量');
  await press('确定');
  await screen.findByText(/属于组合“水果礼盒/);
  expect(cart().details).toEqual([]);
});

test('a part of a kit that the centre has run out of is taken out, and the other parts keep their prices', async () => {
  const backOffice = createBackOffice();
  const { stock, goods } = backOffice.world;
  const [soldOut, orange, kit] = ['火龙果一级', '赣南脐橙精品', '水果礼盒'].map(
    (name) => goods.find(({ itemName }) => itemName.startsWith(name))!,
  );
  for (const place of stock.keys()) if (place.endsWith(`/${soldOut!.itemNum}`)) stock.set(place, 0);
  const details = [soldOut!, orange!].map(({ itemNum, itemName }) => ({
    ...{ itemNum, itemName, itemUseUnit: '箱', itemUseRate: 10, count: 1, notes: '' },
    ...{ itemStdPrice: 6, itemPrice: 5, itemUsePrice: 50, parentItemNum: kit!.itemNum },
  }));
  const tier = { minQty: 0, itemPolicyPrice: 4, policyNo: 'P1', limitQty: 0 };
  const { store } = await renderApp('vio/replenishment/cart', {
    backOffice,
    user: shop,
    state: {
      preferences: { filterRequestNoStock: true },
      cart: { branchNum: 11, outBranchNum: 2, policy: new Map([[orange!.itemNum, [tier]]]), details: details as never },
    },
  });
  // It also counts towards the kit when another part is changed.
  await user.click((await screen.findAllByLabelText('增加'))[1]!);
  await within(await screen.findByRole('dialog')).findByText(soldOut!.itemName);
  await press('取消');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  await user.click((await screen.findAllByLabelText('减少'))[0]!);
  await screen.findByText(/属于组合“水果礼盒/);
  await press('确定');
  await waitFor(() =>
    expect(store.getState().cart.details).toMatchObject([{ itemName: orange!.itemName, itemPrice: 5 }]),
  );
});

test('goods that are put together show what is ordered of their parts, down to nothing', async () => {
  const backOffice = createBackOffice();
  // Only parts have a kit above them.
  backOffice.faults.push({ path: 'item/findFather', reply: { code: 0, content: [] } });
  const { store } = await renderApp('vio/replenishment/search', {
    backOffice,
    user: shop,
    state: {
      cart: { branchNum: 11, outBranchNum: 2 },
      setting: { requestAssembleItem: true, itemRequestByFatherItem: false },
    },
  });
  await user.type(await screen.findByRole('textbox'), '水果礼盒');
  await press('水果礼盒四种装');
  await user.type(await screen.findByLabelText('要货数量'), '{Backspace}3');
  await press('确定');
  await screen.findByText('香梨大果');
  await pressButton('添加');
  await press('确定');
  await arriveAt('vio/replenishment/search');
  await waitFor(() => expect(screen.queryByText('香梨大果')).toBeNull());
  expect(store.getState().cart.details).toMatchObject([{ count: 1, parentItemNum: expect.any(Number) }]);
  await pressButton('减少');
  await screen.findByText('香梨大果');
});

test('parts that were hidden for want of stock belong to their kit again when the filter is off', async () => {
  const backOffice = createBackOffice();
  const { goods, storehouses, stock } = backOffice.world;
  const pear = goods.find(({ itemName }) => itemName === '香梨大果')!;
  for (const { storehouseNum } of storehouses) stock.set(`${storehouseNum}/${pear.itemNum}`, 0);
  const { store } = await renderApp('vio/replenishment/search', {
    backOffice,
    user: shop,
    state: {
      cart: { branchNum: 11, outBranchNum: 2 },
      setting: { requestAssembleItem: true, itemRequestByFatherItem: false },
      preferences: { filterRequestNoStock: true },
    },
  });
  await user.type(await screen.findByRole('textbox'), '水果礼盒');
  await pressButton('添加');
  await screen.findByText(/^火龙果/);
  expect(screen.queryByText('香梨大果')).toBeNull();
  await press('取消');
  act(() => void store.dispatch(setPreferences({ filterRequestNoStock: false })));
  await pressButton('添加');
  await screen.findByText('香梨大果');
});

test('without a network nothing changes, and what a failed look-up leaves open is taken back whole', async () => {
  const { cart, backOffice } = await begin();
  const counts = () => cart().details.map(({ itemNum, count }) => [itemNum, count]);
  const adds = await screen.findAllByLabelText('添加');
  await user.click(adds[1]!);
  await user.click(adds[2]!);
  await waitFor(() => expect(cart().details.length).toBe(2));
  const before = counts();

  const offline = jest.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  await user.click(screen.getAllByLabelText('减少')[0]!);
  await answer('网络连接异常');
  offline.mockRestore();
  expect(counts()).toEqual(before);

  let say = () => {};
  const until = new Promise<void>((resolve) => {
    say = resolve;
  });
  backOffice.faults.push({ path: 'item/findFather', reply: { code: 0, content: [7, 8] }, until, times: 1 });
  await user.click(adds[3]!);
  backOffice.faults.push({ path: 'findShort/queryField', drop: 'request' });
  const plus = screen.getAllByLabelText('增加').at(-1)!;
  await user.click(plus);
  await user.click(plus);
  expect(cart().details.length).toBe(3);
  say();
  await answer(/网络/);
  expect(counts()).toEqual(before);
});

test('goods that a check refuses are taken out, and the user looks again before sending', async () => {
  const { cart, backOffice } = await begin();
  const adds = await screen.findAllByLabelText('添加');
  await user.click(adds[1]!);
  await waitFor(() => expect(cart().details.length).toBe(1));
  await user.click(adds[2]!);
  await waitFor(() => expect(cart().details.length).toBe(2));
  const [refused, kept] = cart().details.map(({ itemNum }) => itemNum);
  const itemNums = [{ itemNum: refused, itemName: '不能要的' }];
  const reply = { code: 0, content: { checkType: '要货范围校验失败', itemNums } };
  backOffice.faults.push({ path: 'requestOrder/checkOrder', reply, times: 1 });
  await press('购物车');
  await press('保存');
  await answer(/请确认是否保存/);
  await screen.findByText('下列商品不在要货范围内, 是否清除');
  await press('确定');
  await waitFor(() => expect(cart().details.map(({ itemNum }) => itemNum)).toEqual([kept]));
  await arriveAt('vio/replenishment/cart');
});

test('an order whose last product a check takes out is not sent', async () => {
  const { cart, backOffice } = await begin();
  await user.click((await screen.findAllByLabelText('添加'))[1]!);
  await waitFor(() => expect(cart().details.length).toBe(1));
  const itemNums = [{ itemNum: cart().details.map(({ itemNum }) => itemNum)[0], itemName: '要过的' }];
  const reply = { code: 0, content: { checkType: '已存在必定货商品校验失败', itemNums } };
  backOffice.faults.push({ path: 'requestOrder/checkMustRepeat', reply, times: 1 });
  await press('购物车');
  await press('保存');
  await answer(/请确认是否保存/);
  await press('是');
  await waitFor(() => expect(cart().details.length).toBe(0));
  expect(backOffice.requests.some(({ path }) => path.includes('saveOrUpdateV2'))).toBe(false);
});

test('somebody who may only look is told so before anything is chosen, and in a cart that is there already', async () => {
  const user = { ...shop, privileges: [] };
  await renderApp('vio/replenishment/preselect', { below: ['dealer/home', 'vio/replenishment/cart'], user });
  await screen.findByText('当前用户无权限，请联系管理员');
  await pressButton('返回');
  await arriveAt('vio/replenishment/cart');
  await screen.findByText('当前用户没有要货单的制单和审核权限，请联系管理员');
  expect(screen.queryByText('审核')).toBeNull();
  expect(screen.queryByText('保存')).toBeNull();
});

test('only a centre sends out more than a shop has asked for', async () => {
  const types = async (branchRdc: boolean) => {
    const { unmount } = await renderApp('vio/replenishment/preselect', { user: { ...shop, branchRdc } });
    await press('单据类型');
    const names = within(await screen.findByRole('listbox')).getAllByRole('option');
    unmount();
    return names.map(({ textContent }) => textContent);
  };
  expect(await types(true)).toContain('门店强配');
  expect(await types(false)).not.toContain('门店强配');
});

test('a scanned product in a smaller unit loses the price of the policy that it no longer earns', async () => {
  const backOffice = createBackOffice();
  const milk = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  const tier = { itemNum: milk.itemNum, minQty: 24, itemPolicyPrice: 0.01, policyNo: 'P1', limitQty: 0 };
  backOffice.faults.push(
    { path: 'findPolicyPromotionQuantity', reply: { code: 1, msg: '系统繁忙' }, times: 1 },
    { path: 'findPolicyPromotionQuantity', reply: { code: 0, content: [tier] } },
    { path: 'findShort/queryField', reply: { code: 1, msg: '系统繁忙' }, times: 1 },
  );
  const { store } = await renderApp('vio/replenishment/scan-result', {
    backOffice,
    user: shop,
    state: { cart: { branchNum: 11, outBranchNum: 2 } },
  });
  await answer('系统繁忙', '重试');
  const line = () => store.getState().cart.details.find(({ itemNum }) => itemNum === milk.itemNum);
  await waitFor(() => expect(store.getState().cart.policy).toBeDefined());
  // Goods that the shop has to order are in the cart, too.
  await waitFor(() =>
    expect(store.getState().cart.details).toContainEqual(expect.objectContaining({ boundGood: true })),
  );
  await scanCode(milk.itemBarcode!);
  await waitFor(() => expect(line()).toMatchObject({ count: 1, itemUseUnit: '箱', itemPrice: 0.01, policyNo: 'P1' }));
  await pressButton('箱');
  await press('盒');
  await press('确定');
  await waitFor(() => expect(line()).toMatchObject({ itemUseUnit: '盒', itemUsePrice: milk.itemBranchTransferPrice }));
  expect(line()?.policyNo).toBeUndefined();
});

test('scanned goods whose sales can’t be read are ordered all the same, and their sales don’t read as none', async () => {
  const backOffice = createBackOffice();
  const milk = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  backOffice.faults.push({ path: 'itemData/get', drop: 'reply' });
  const { store } = await renderApp('vio/replenishment/scan-result', {
    backOffice,
    user: shop,
    state: { cart: { branchNum: 11, outBranchNum: 2 } },
  });
  await scanCode(milk.itemBarcode!);
  await screen.findByText('加载失败');
  expect(store.getState().cart.details).toContainEqual(expect.objectContaining({ itemNum: milk.itemNum, count: 1 }));
});

test('a line that is back in its unit has its quantity and price again, also with rounded prices and a least quantity', async () => {
  jest.replaceProperty(features, 'unitLowerLimit', ['10001']);
  const [goods] = createBackOffice().world.goods.filter(({ itemName }) => itemName.startsWith('薯片'));
  const item = {
    ...{ itemNum: goods!.itemNum, itemName: '薯片', count: 2, notes: '', itemUnit: '包', itemUseUnit: '箱' },
    ...{ itemUseRate: 40, itemPrice: 0.8641, itemStdPrice: 0.8641, itemUsePrice: 34.6, requestLowerLimit: 1 },
  };
  const { store } = await renderApp('vio/replenishment/detail', {
    below: ['dealer/home'],
    user: shop,
    params: { item },
    state: {
      cart: { branchNum: 11, outBranchNum: 2 },
      setting: { transferPriceRounding: true, transferPriceRoundTo: '角' },
    },
  });
  const changeUnit = async (from: string, to: string) => {
    for (const text of [from, to, '确定']) await press(text);
  };
  await changeUnit('箱', '包');
  await screen.findByText('0.9');
  expect(screen.getByLabelText('要货数量')).toHaveProperty('value', '40');
  await user.type(screen.getByPlaceholderText('填写备注'), '急');
  await changeUnit('包', '箱');
  await screen.findByText('34.6');
  await press('确定');
  await waitFor(() => expect(store.getState().cart.details).toMatchObject([{ count: 2, itemUsePrice: 34.6 }]));
});

test.each([
  ['as it was', ''],
  ['with another remark', '加急'],
])(
  'what a shop orders anew from another centre is one order after a lost reply, pressed again %s',
  async (_, remark) => {
    const { cart, backOffice } = await begin();
    const orders = backOffice.world.documents('request');
    const before = orders.find({ limit: 1000 }).length;
    await user.click((await screen.findAllByLabelText('添加'))[1]!);
    await waitFor(() => expect(cart().details.length).toBe(1));
    await press('购物车');
    await arriveAt('vio/replenishment/cart');
    backOffice.faults.push(
      { path: 'saveOrUpdateV2', reply: { code: 0, content: { msgType: 7 } } },
      { path: 'requestOrder/copy', drop: 'reply', times: 1 },
    );
    const save = async () => {
      await press('保存');
      await answer(/请确认是否保存/);
      await answer(/是否复制新单/);
    };
    await save();
    await answer(/网络/);
    expect(cart().details.length).toBe(1);
    if (remark) await user.type(await screen.findByLabelText('备注'), remark);
    await save();
    if (remark) await answer(/已经提交，之后的修改无法保存/, '放弃修改');
    await arriveAt('vio/replenishment/result');
    expect(orders.find({ limit: 1000 })).toHaveLength(before + 1);
    expect(cart()).toMatchObject({ details: [], copyFid: undefined });
  },
);
