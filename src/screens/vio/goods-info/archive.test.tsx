import { act, screen, waitFor } from '@testing-library/react';
import { archiveMenu } from '#/screens/vio/goods-info/archiveMenu';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { companyProduct } from '#backoffice/areas/companyGoods';
import { baseRights } from '#backoffice/seed/baseRights';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const LIST = 'vio/goods-info/goods';
const SEARCH = 'vio/goods-info/search';

const firstAction = async (name: string) => user.click((await screen.findAllByRole('button', { name }))[0]!);

test('the archive asks before goods are deleted, until the user wants no more of it', async () => {
  const { backOffice } = await renderApp(LIST);
  const isGone = (name: string) => backOffice.world.goods.find(({ itemName }) => itemName === name)!.itemDelTag;
  await screen.findByText('红富士苹果70#');
  await firstAction('删除');
  await user.click(await screen.findByRole('checkbox', { name: '不再提醒' }));
  await answer(/^删除商品会导致/);
  await waitFor(() => expect(screen.queryByText('红富士苹果70#')).toBeNull());
  expect(isGone('红富士苹果70#')).toBe(true);

  await firstAction('删除');
  await waitFor(() => expect(isGone('红富士苹果80#')).toBe(true));
  expect(screen.queryByRole('alertdialog')).toBeNull();
});

test('only head office edits and deletes, and only with the right', async () => {
  const { requests, unmount } = await renderApp(SEARCH, { user: { privileges: [] } });
  for (const action of ['编辑', '删除']) {
    await firstAction(action);
    await answer('无权限，请联系管理员');
  }
  expect(requests.filter(({ path }) => path.endsWith('deleteItem'))).toEqual([]);
  unmount();
  await renderApp(SEARCH, { user: { branchNum: 11 } });
  await screen.findByText('红富士苹果70#');
  expect(screen.queryByRole('button', { name: '编辑' })).toBeNull();
});

test('a scan in the search opens the record, which names the kits that hold the goods', async () => {
  const { backOffice } = await renderApp(SEARCH);
  await screen.findByText('红富士苹果70#');
  const milk = backOffice.world.goods.find(({ itemName }) => itemName.startsWith('纯牛奶'))!;
  await act(async () => deviceEvents.emit('onScanSuccess', milk.itemBarcode!));
  await arriveAt('vio/goods-info/detail');
  await screen.findByText('早餐组合牛奶饼干');
  await screen.findByText(`¥${milk.itemRegularPrice}/${milk.itemUnit}`);
});

test('the filter of the archive goes along into its search', async () => {
  const { requests } = await renderApp(LIST);
  await screen.findByText('红富士苹果70#');
  await pressButton('筛选');
  await press('停售');
  await pressButton('确定');
  await waitFor(() => expect(requests.at(-1)!.body).toMatchObject({ itemStates: ['停售'] }));
  await pressButton('搜索');
  await arriveAt(SEARCH);
  await waitFor(() => expect(requests.at(-1)!.path).toMatch(/queryField$/));
  expect(requests.at(-1)!.body).toMatchObject({ itemStates: ['停售'], limit: 10 });
});

test('newer companies find their goods by what the specs are called and where they are sold', async () => {
  const state = { unionUser: { company: { id: 1, name: '', new_interface_flag: true } } };
  const { unmount, backOffice } = await renderApp(LIST, { state });
  await screen.findByText('红富士苹果70#');
  await pressButton('筛选');
  await press('批发');
  await pressButton('确定');
  // No goods are sold there, so the list is empty instead of complete.
  await waitFor(() => expect(screen.queryByText('红富士苹果70#')).toBeNull());
  unmount();

  await renderApp(SEARCH, { state, backOffice });
  const [apple] = backOffice.world.goods;
  const record = companyProduct(backOffice.world, apple!.itemNum);
  const specs = [...record.item_specs!, { spec_num: 5, spec_name: '整箱装' }];
  backOffice.world.kept.set(`company goods/${apple!.itemNum}`, { ...record, item_specs: specs });
  await screen.findByText('红富士苹果80#');
  await user.type(screen.getByPlaceholderText('搜索'), '整箱装');
  await waitFor(() => expect(screen.queryByText('红富士苹果80#')).toBeNull());
  await screen.findByText('红富士苹果70#');
});

test('new goods begin in the category that is shown, with a code of it', async () => {
  await renderApp(LIST, { state: { setting: { autoCode: true } } });
  await screen.findByText('红富士苹果70#');
  await press('乳品');
  await screen.findByText('纯牛奶1L');
  await pressButton('新增');
  await arriveAt('vio/goods-info/edit');
  await waitFor(() => expect(screen.getByLabelText<HTMLInputElement>('商品代码').value).toMatch(/^05/));
});

test('a new category is offered at once; the present one stays where it is pressed again', async () => {
  const onChange = jest.fn();
  const params = { value: '0101', onChange, from: 'goodsInfo' };
  const { backOffice } = await renderApp('vio/goods-info/categories', { params, below: [SEARCH] });
  await screen.findByText(/^010101\|/);
  await press(/^0101\|/);
  await pressButton('新增');
  await user.type(await screen.findByLabelText('类别代码'), '01 99');
  await user.type(screen.getByLabelText('类别名称'), '礼盒');
  await press('父类');
  await arriveAt('vio/goods-info/parent-categories');
  await user.click((await screen.findAllByRole('treeitem', { name: /^01\|/ })).at(-1)!);
  await arriveAt('vio/goods-info/category');
  await pressButton('确定');
  await arriveAt('vio/goods-info/categories');
  expect(backOffice.world.categories.at(-1)).toMatchObject({ categoryCode: '0199', categoryParentCode: '01' });
  expect(onChange).not.toHaveBeenCalled();
  await press('0199|礼盒');
  await waitFor(() => expect(onChange).toHaveBeenCalledWith('0199', '礼盒'));
});

test('a category that is added for new goods is in the menu when the user comes back', async () => {
  const unionUser = { company: { id: 1, name: '', new_interface_flag: true }, auth: { BASE: new Set(baseRights) } };
  await renderApp(LIST, { state: { unionUser } });
  await press('乳品');
  await screen.findByText('纯牛奶1L');
  await pressButton('新增');
  await press('类别');
  await pressButton('新增');
  await user.type(await screen.findByRole('textbox', { name: '类别名称' }), '礼盒');
  await pressButton('确定');
  await answer('是否确认保存修改？', '确认');
  await press(/\|礼盒$/);
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt(LIST);
  await screen.findByRole('button', { name: '礼盒' });
  expect(screen.getByRole('button', { name: '乳品', current: true })).toBeTruthy();
});

test('a supplier that was added is returned when the picker is left', async () => {
  const onChange = jest.fn();
  await renderApp('vio/goods-info/suppliers', { params: { onChange }, below: [SEARCH] });
  await screen.findByText('海丰水产');
  await pressButton('新增');
  await arriveAt('vio/supplier-manage/detail');
  await user.type(screen.getByLabelText('名称'), '南山茶业');
  await press('类型');
  await press('食品');
  await pressButton('保存');
  await answer('请确认是否保存供应商?');
  await arriveAt('vio/goods-info/suppliers');
  await screen.findByRole('radio', { name: '南山茶业', checked: true });
  await pressButton('返回');
  await waitFor(() => expect(onChange).toHaveBeenCalledWith(expect.objectContaining({ supplierName: '南山茶业' })));
});

const category = (categoryCode: string, parentCategoryCode?: string) => ({
  categoryCode,
  categoryName: categoryCode,
  parentCategoryCode,
});
const tree = [category('1'), category('11', '1'), category('111', '11'), category('2')];

test.each([
  [1, ['1,11,111', '2']],
  [2, ['11,111', '2']],
  [3, ['111', '2']],
  [9, ['11,111', '2']],
])('the archive menu at level %i loses no category', (level, keys) => {
  expect(archiveMenu(tree, level).map(({ key }) => key)).toEqual(keys);
});
