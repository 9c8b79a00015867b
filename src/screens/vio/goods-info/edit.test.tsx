import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { LICENSE_GUOSHU, LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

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
  await user.type(screen.getByPlaceholderText(/./), goods.itemCode);
  await waitFor(() => expect(screen.getAllByRole('button', { name: '编辑' })).toHaveLength(1), { timeout: 3000 });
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

  backOffice.faults.push({ path: 'saveOrUpdateItem', drop: 'request', times: 1 });
  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await answer(/网络/);
  expect((await field('标准售价')).value).toBe('16');
  expect(goods.itemRegularPrice).toBe(10);

  await type('产地', '黑龙江');
  await pressButton('确定');
  await answer('请确认是否保存商品?');
  await screen.findByText('操作成功');
  expect(goods).toMatchObject({ itemRegularPrice: 16, itemPlace: '黑龙江' });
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
  expect(goods.posItemKits![0]!.kitItemNum).toBe(juice.itemNum);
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
  await waitFor(() => expect(screen.queryByText('分级明细')).toBeTruthy());
  await pressButton('确定');
  await answer(/保存商品\?$/);
  await arriveAt('vio/goods-info/result');
  const saved = backOffice.world.goods.at(-1)!;
  expect(saved).toMatchObject({ itemName: '冰糖心苹果', itemCategoryCode: '07' });
  // The default grade has followed the name and the code.
  expect(saved.posItemGrades).toMatchObject([{ itemGradeName: '冰糖心苹果', itemGradeCode: saved.itemCode }]);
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
