import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { chooseFromAlbum } from '#/devices/pictures/takeFiles';
import { LICENSE_GUOSHU, LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/pictures/takeFiles', () => ({ takePhoto: jest.fn(), chooseFromAlbum: jest.fn() }));
// Browsers read a chosen file by its address.
beforeAll(() =>
  Object.assign(globalThis, { fetch: async () => ({ ok: true, blob: async () => new Blob(['picture']) }) }),
);

const EDITOR = 'vio/goods-info/edit';

const field = async (name: string) => (await screen.findAllByLabelText<HTMLInputElement>(name)).at(-1)!;
const type = async (name: string, text: string) => {
  fireEvent.change(await field(name), { target: { value: text } });
};

const rice = { itemNum: 1, itemCode: '', itemName: '' };
type Opening = Parameters<typeof renderApp>[1];

/** Opens goods of the stand-in in the editor. */
async function open(name: string, options: Opening = {}, changes: object = {}) {
  const app = await renderApp('vio/goods-info/search', options);
  const goods = app.backOffice.world.goods.find(({ itemName }) => itemName.startsWith(name))!;
  Object.assign(goods, changes);
  await user.type(await screen.findByPlaceholderText(/./), goods.itemCode);
  await waitFor(() => expect(screen.getAllByRole('button', { name: '编辑' })).toHaveLength(1));
  await pressButton('编辑');
  await arriveAt(EDITOR);
  return { ...app, goods };
}

test('price and gross-profit rate follow each other, and a save that fails loses nothing', async () => {
  const { backOffice, goods } = await open(
    '东北大米',
    {},
    { itemRegularPrice: 10, itemCostPrice: 8, itemMinPrice: 0, itemMaxPrice: 0 },
  );
  expect((await field('毛利率%')).value).toBe('20');
  await type('标准售价', '16');
  expect((await field('毛利率%')).value).toBe('50');
  // No price has a rate of 120, and nobody has meant 12.
  for (const typed of ['1', '12', '120']) await type('毛利率%', typed);
  expect((await field('标准售价')).value).toBe('16');

  backOffice.faults.push({ path: 'saveOrUpdateItem', drop: 'request', times: 1 });
  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await answer(/网络/);
  expect((await field('标准售价')).value).toBe('16');
  expect(goods.itemRegularPrice).toBe(10);

  await type('产地', '黑龙江');
  // An empty price isn't 0.
  await type('批发价', '');
  // Another user changes the same goods.
  const picture = { posImageId: 900, posImageUrl: 'https://pictures/900' };
  Object.assign(goods, { itemLevel2Price: 15, posImageDTOS: [...(goods.posImageDTOS ?? []), picture] });
  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await screen.findByText('操作成功');
  expect(goods).toMatchObject({ itemRegularPrice: 16, itemPlace: '黑龙江', itemLevel2Price: 15 });
  expect(goods.itemWholesalePrice).toBeGreaterThan(0);
  expect(goods.posImageDTOS).toContainEqual(expect.objectContaining(picture));
});

test('an emptied markup is the one from before, so that goods are not delivered at cost', async () => {
  const markup = { itemTransferFixedGross: true, itemTransferFixType: 1 as const, itemTransferGross: 0.2 };
  await open('东北大米', {}, { itemCostPrice: 10, itemTransferPrice: 12, ...markup });
  for (const typed of ['2', '']) await type('加点比例%', typed);
  fireEvent.blur(await field('加点比例%'));
  expect([(await field('加点比例%')).value, (await field('配送价')).value]).toEqual(['20', '12']);
});

test('a new price is saved without a question where only the cost has changed since', async () => {
  const prices = { itemRegularPrice: 5.5, itemMinPrice: 0, itemMaxPrice: 0, itemCostPrice: 4, itemTransferPrice: 4 };
  const { goods } = await open('东北大米', {}, prices);
  await type('标准售价', '6');
  Object.assign(goods, { itemCostPrice: 4.2, itemTransferPrice: 4.2 });
  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await screen.findByText('操作成功');
  expect(goods).toMatchObject({ itemRegularPrice: 6, itemCostPrice: 4.2 });
});

test('goods keep their ranges when somebody only looks at the list of them', async () => {
  const { backOffice } = await open('东北大米', {}, { itemMinPrice: 0, itemMaxPrice: 0 });
  await press('经营范围');
  await arriveAt('vio/goods-info/manage-templates');
  await pressButton('确定');
  await arriveAt(EDITOR);
  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await screen.findByText('操作成功');
  const saved = backOffice.requests.findLast(({ path }) => path.includes('saveOrUpdateItem'));
  expect(saved!.body).not.toHaveProperty('managementTemplateNums');
});

test('a price that a colleague has changed since is overwritten only after a question', async () => {
  const { goods } = await open('东北大米', {}, { itemRegularPrice: 5.5, itemMinPrice: 0, itemMaxPrice: 0 });
  await type('标准售价', '6');
  Object.assign(goods, { itemRegularPrice: 7 });
  const save = async (action: string) => {
    await pressButton('确定');
    await answer('请确认是否保存商品?');
    await screen.findByText(`标准售价：现为¥7.00/${goods.itemUnit}，保留您的修改则为¥6.00/${goods.itemUnit}`);
    await answer(/^您打开后，以下内容已在别处修改/, action);
  };
  await save('取消');
  expect(goods.itemRegularPrice).toBe(7);
  await save('确定');
  await screen.findByText('操作成功');
  expect(goods.itemRegularPrice).toBe(6);
});

test('a price that is changed back after a save without a reply is changed back', async () => {
  const { goods, backOffice } = await open('东北大米', {}, { itemRegularPrice: 5.5, itemMinPrice: 0, itemMaxPrice: 0 });
  const save = async (price: string) => {
    await type('标准售价', price);
    await pressButton('确定');
  };
  backOffice.faults.push({ path: 'saveOrUpdateItem', drop: 'reply', times: 1 });
  await save('6');
  await answer('请确认是否保存商品?');
  await answer(/可能已提交/);
  expect(goods.itemRegularPrice).toBe(6);
  await save('5.5');
  await answer('请确认是否保存商品?');
  await screen.findByText('操作成功');
  expect(goods.itemRegularPrice).toBe(5.5);
});

test('what is typed while goods are saved stays, and pictures that could not be sent or removed go with the next save', async () => {
  jest.mocked(chooseFromAlbum).mockResolvedValue([{ path: 'blob:a', size: 1, width: 4, height: 3, mime: 'image/png' }]);
  const old = { posImageId: 900, posImageUrl: 'https://pictures/900' };
  const { backOffice, goods } = await open('东北大米', {}, { posImageDTOS: [old] });
  await press(/^上传照片/);
  await pressButton('添加图片');
  await press('从相册中选择');
  await screen.findByRole('button', { name: '查看第2张' });
  await pressButton('移除第1张');
  await answer('是否移除图片？');
  await pressButton('确定');
  await arriveAt(EDITOR);
  await type('规格', '5kg');

  let reply = () => {};
  const until = new Promise<void>((resolve) => {
    reply = resolve;
  });
  const refusal = { reply: { code: 1, msg: '服务繁忙' }, times: 1 };
  backOffice.faults.push({ path: 'saveOrUpdateItem', until, times: 1 });
  backOffice.faults.push({ path: 'posImage/upload', ...refusal }, { path: 'posImage/remove', ...refusal });
  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await screen.findByText('请稍等');
  await type('产地', '黑龙江');
  await act(async () => reply());
  await screen.findByText('部分图片操作失败，请稍后再试');
  expect(goods).toMatchObject({ itemSpec: '5kg', posImageDTOS: [old] });
  expect((await field('产地')).value).toBe('黑龙江');

  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await screen.findByText('操作成功');
  expect(goods).toMatchObject({ itemSpec: '5kg', itemPlace: '黑龙江' });
  expect(goods.posImageDTOS).toHaveLength(1);
  expect(goods.posImageDTOS).not.toContainEqual(old);
  // All changes are saved.
  await pressButton('返回');
  await arriveAt('vio/goods-info/search');
});

test('the range that was chosen for goods goes out with every save of a visit', async () => {
  const { backOffice } = await open('东北大米');
  await press('经营范围');
  await press('生鲜');
  await pressButton('确定');
  await arriveAt(EDITOR);
  for (const place of ['吉林', '黑龙江']) {
    await type('产地', place);
    await pressButton('确定');
    await answer('请确认是否保存商品?');
    await waitFor(() => {
      const saved = backOffice.requests.findLast(({ path }) => path.endsWith('saveOrUpdateItem'));
      expect(saved?.body).toMatchObject({ itemPlace: place, managementTemplateNums: [2] });
    });
    await waitFor(() => expect(screen.queryByText('操作成功')).toBeNull(), { timeout: 5000 });
  }
});

test('who may not edit the archive reads the record; prices have rights of their own', async () => {
  const { unmount } = await renderApp(EDITOR, {
    params: { item: { ...rice, itemName: '大米' } },
    user: { privileges: [] },
  });
  await screen.findByText('大米');
  expect(screen.queryByRole('button', { name: '确定' })).toBeNull();
  expect(screen.queryByText('进货价')).toBeNull();
  unmount();
  const privileges = ['商品档案编辑', '商品档案进货价格查看'];
  await renderApp(EDITOR, { params: { item: { ...rice, itemCostPrice: 3 } }, user: { privileges } });
  expect((await field('进货价')).readOnly).toBe(true);
  expect(screen.queryByText('锁定配送加点')).toBeNull();
});

test.each([
  ['商品档案编辑', true],
  ['商品档案零售价编辑', false],
])("with %s the prices of a supermarket's default grade are locked: %s", async (right, isLocked) => {
  const value = [{ itemGradeCode: '', itemGradeName: '大米', itemGradeDefault: true, itemGradeRegularPrice: 3 }];
  await renderApp('vio/goods-info/grade-item-edit', {
    params: { item: rice, value, index: 0 },
    user: { branchProduct: LICENSE_SUPERMARKET, privileges: [right] },
  });
  for (const price of ['标准价', '售价2']) expect((await field(price)).readOnly).toBe(isLocked);
});

test('a new grade keeps the price of its goods where the register has none for its barcode', async () => {
  const backOffice = createBackOffice();
  const barcode = '6901234567890';
  const known = { itemName: '特级大米', itemBarcodes: barcode, itemRegularPrice: undefined };
  Object.assign(backOffice.world.goods[0]!, known);
  const params = { item: { ...rice, itemRegularPrice: 12 }, value: [] };
  await renderApp('vio/goods-info/grade-item-edit', { params, backOffice });
  await user.type(await field('条码'), barcode);
  await user.tab();
  await waitFor(async () => expect((await field('名称')).value).toBe('特级大米'));
  expect((await field('标准价')).value).toBe('12');
});

test('a kit takes a member once, and never itself', async () => {
  const { backOffice, goods } = await open('早餐组合');
  await press('组合明细');
  await arriveAt('vio/goods-info/kits');
  const add = async (code: string) => {
    await pressButton('添加商品');
    await arriveAt('vio/goods-info/search-kits');
    const { deviceEvents } = await import('#/services/platform/deviceEvents');
    deviceEvents.emit('onScanSuccess', code);
    await arriveAt('vio/goods-info/kits');
  };
  await add(goods.itemBarcode!);
  const juice = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('橙汁'))!;
  await add(juice.itemBarcode!);
  await pressButton('确定');
  await arriveAt(EDITOR);
  await pressButton('确定');
  await answer(/保存商品\?$/);
  await screen.findByText('操作成功');
  expect(goods.posItemKits!.map(({ kitItemNum }) => kitItemNum)).not.toContain(goods.itemNum);
  expect(goods.posItemKits![0]).toMatchObject({ kitItemNum: juice.itemNum, posItem: { itemName: juice.itemName } });
});

test('new goods are numbered by their category and end on their own page', async () => {
  const session = {
    user: { branchProduct: LICENSE_SUPERMARKET },
    state: { setting: { autoCode: true, autoBarCode: true } },
  };
  const { backOffice } = await renderApp(EDITOR, { params: { item: { itemNum: 0, itemType: 1 } }, ...session });
  await type('商品名称', '冰糖心苹果');
  await press('类别');
  await press(/^07\|/);
  await arriveAt(EDITOR);
  await waitFor(async () => expect((await field('商品代码')).value).toMatch(/^07\d+/));
  await press('商品类型');
  await press('分级商品');
  await pressButton('确定');
  await press('分级明细');
  await arriveAt('vio/goods-info/grade-items');
  await press(/冰糖心苹果/);
  await arriveAt('vio/goods-info/grade-item-edit');
  await type('标准价', '10');
  await pressButton('确定');
  await answer('请确认是否保存明细?');
  await arriveAt('vio/goods-info/grade-items');
  await pressButton('确定');
  await arriveAt(EDITOR);
  // The default grade has the data of the product.
  expect([(await field('标准售价')).value, (await field('毛利率%')).value]).toEqual(['10', '100']);
  await pressButton('确定');
  await answer(/保存商品\?$/);
  await arriveAt('vio/goods-info/result');
  const saved = backOffice.world.goods.at(-1)!;
  expect(saved).toMatchObject({ itemName: '冰糖心苹果', itemCategoryCode: '07' });
  // The default grade has the new name and code.
  expect(saved.posItemGrades).toMatchObject([{ itemGradeName: '冰糖心苹果', itemGradeCode: saved.itemCode }]);
});

test('what the national register lacks about new goods stays as it was typed', async () => {
  const { backOffice } = await renderApp(EDITOR, { params: { item: { itemNum: 0, itemType: 1, itemUnit: '个' } } });
  const found = { itemBarcode: '6901234567892', itemName: '冰糖心苹果', itemSpec: '', itemRegularPrice: null };
  backOffice.faults.push({ path: 'standardGoods/read', reply: { code: 0, content: found } });
  await type('规格', '1kg');
  await type('标准售价', '16');
  await type('条码', found.itemBarcode);
  fireEvent.blur(await field('条码'));
  await waitFor(async () => expect((await field('商品名称')).value).toBe(found.itemName));
  expect([(await field('规格')).value, (await field('标准售价')).value]).toEqual(['1kg', '16']);
});

test('new goods keep nothing of others whose barcode was scanned first', async () => {
  const { backOffice } = await renderApp(EDITOR, { params: { item: { itemNum: 0, itemType: 1, itemUnit: '个' } } });
  const shown = () =>
    Promise.all(['商品名称', '规格', '标准售价', '毛利率%'].map(async (name) => (await field(name)).value));
  const scan = async (itemBarcode: string, expected: string[]) => {
    await type('条码', itemBarcode);
    fireEvent.blur(await field('条码'));
    await waitFor(async () => expect(await shown()).toEqual(expected));
  };
  const before = await shown();
  const { itemBarcode, itemName, itemSpec, itemRegularPrice } = backOffice.world.goods.find((goods) =>
    /^69\d{11}$/.test(goods.itemBarcode!),
  )!;
  await scan(itemBarcode!, [itemName, itemSpec!, String(itemRegularPrice), '100']);
  // The register doesn't know these.
  await scan('6907654321098', before);
});

test('new goods whose first save lost its reply are not made twice', async () => {
  const { backOffice } = await renderApp(EDITOR, { params: { item: { itemNum: 0, itemType: 1, itemUnit: '个' } } });
  await type('商品名称', '冰糖心苹果');
  await type('商品代码', '7071');
  await press('类别');
  await press(/^07\|/);
  await arriveAt(EDITOR);
  backOffice.faults.push({ path: 'saveOrUpdateItem', drop: 'reply', times: 1 });
  await pressButton('确定');
  await answer(/保存商品\?$/);
  await answer(/网络/);
  await type('产地', '山东');
  await pressButton('确定');
  await answer(/保存商品\?$/);
  await arriveAt('vio/goods-info/result');
  const made = backOffice.world.goods.filter(({ itemName }) => itemName === '冰糖心苹果');
  expect(made).toMatchObject([{ itemCode: '7071', itemPlace: '山东' }]);
});

test('the barcode of a box counts as many pieces as the box holds by now', async () => {
  const base = { itemTransferUnit: '袋', itemTransferRate: 1, itemWholesaleUnit: '袋', itemWholesaleRate: 1 };
  const units = { ...base, itemInventoryUnit: '袋', itemInventoryRate: 1, itemPurchaseUnit: '箱', itemPurchaseRate: 4 };
  const box = { itemBarCode: '6977777777770', itemBarUnit: '箱', itemBarRate: 4 };
  const { goods } = await open(
    '东北大米',
    {},
    { ...units, itemEnableBarRate: true, itemBars: [box], itemAssistUnit: '' },
  );
  await press('其他单位');
  await arriveAt('vio/goods-info/other-units');
  fireEvent.change(screen.getAllByLabelText('换算率')[0]!, { target: { value: '6' } });
  await pressButton('完成');
  await arriveAt(EDITOR);
  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await screen.findByText('操作成功');
  expect(goods.itemBars).toContainEqual({ ...box, itemBarRate: 6 });
});

test('a further barcode is refused where another product has it and codes may not repeat', async () => {
  const { backOffice } = await open('东北大米', {
    user: { branchProduct: LICENSE_GUOSHU },
    state: { setting: { itemBarcodeCannotRepeat: true } },
  });
  await press('一品多码');
  await pressButton('添加');
  const taken = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('橙汁'))!;
  await type('条码', taken.itemBarcode!);
  await pressButton('确定');
  const refusal = (await screen.findByText(/使用$/)).closest<HTMLElement>('[role=alertdialog]')!;
  expect(within(refusal).queryByText('取消')).toBeNull();
  expect(await field('条码')).toBeTruthy();
});

test('a proposed code that comes late leaves the one that was typed, and changed grades are not left without a question', async () => {
  const backOffice = createBackOffice();
  let propose = () => {};
  const until = new Promise<void>((resolve) => {
    propose = resolve;
  });
  backOffice.faults.push({ path: 'getItemCode', until, times: 1 });
  const state = { setting: { autoCode: true } };
  await renderApp(EDITOR, { params: { item: { itemNum: 0, itemType: 10, itemUnit: '个' } }, state, backOffice });
  await press('类别');
  await press(/^07\|/);
  await arriveAt(EDITOR);
  await type('商品代码', '7070');
  await act(async () => propose());
  await waitFor(() => expect(backOffice.requests.some(({ path }) => path.includes('getItemCode'))).toBe(true));
  expect((await field('商品代码')).value).toBe('7070');

  await press('分级明细');
  await arriveAt('vio/goods-info/grade-items');
  await pressButton('添加');
  await arriveAt('vio/goods-info/grade-item-edit');
  await type('名称', '特级');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '取消');
  await pressButton('确定');
  await answer('请确认是否保存明细?');
  await arriveAt('vio/goods-info/grade-items');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt(EDITOR);
});

test("what a model has taken is saved, but the name of the goods isn't", async () => {
  await renderApp('vio/goods-info/goods');
  await pressButton('新增');
  await arriveAt(EDITOR);
  await type('有效天数', '5');
  await pressButton('保存模板');
  await screen.findByText('操作成功');
  await pressButton('返回');
  await arriveAt('vio/goods-info/goods');

  await pressButton('新增');
  await arriveAt(EDITOR);
  await type('商品名称', '冰糖心苹果');
  await pressButton('保存模板');
  await screen.findByText('操作成功');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '取消');
});

test('new goods take nothing that names the goods of their model', async () => {
  const backOffice = createBackOffice();
  const named = { itemName: '旧名', itemCode: '1', itemBarcode: '6900000000001', itemPinyin: 'JM', itemPlace: '山东' };
  backOffice.world.kept.set('goods model', named);
  await renderApp('vio/goods-info/goods', { backOffice });
  await pressButton('新增');
  await arriveAt(EDITOR);
  expect((await field('产地')).value).toBe('山东');
  for (const name of ['商品名称', '商品代码', '条码', '速记码'])
    expect([name, (await field(name)).value]).toEqual([name, '']);
});

test('a new category names the one above it', async () => {
  const { backOffice } = await renderApp('vio/goods-info/category', { below: ['vio/goods-info/categories'] });
  await type('类别代码', '07 99');
  await type('类别名称', '礼盒');
  await press('父类');
  await press(/^07\|/);
  await arriveAt('vio/goods-info/category');
  await pressButton('确定');
  await arriveAt('vio/goods-info/categories');
  expect(backOffice.world.categories.at(-1)).toMatchObject({ categoryCode: '0799', categoryParentCode: '07' });
});
