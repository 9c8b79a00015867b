import { act, screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { newLocation } from '#/trade/goods/company/locationDraft';
import { getWarehouseLocationInfoList } from '#/trade/goods/company/newGoodsInfoService';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';
import { openBackOffice } from '#test/tradeOffice';

const FOLDER = 'setting-center/warehouse-location-info';
const RIGHTS = ['编辑', '删除'].map((act) => `档案设置-库位管理-${act}`);
const withRights = (rights: string[]) => ({
  state: {
    unionUser: { id: 8, company: { id: 9, name: '', new_interface_flag: true }, auth: { BASE: new Set(rights) } },
  },
});
const scan = (code: string) => act(async () => deviceEvents.emit('onScanSuccess', code));
const place = () => screen.getByRole<HTMLInputElement>('textbox', { name: '库位信息' });

test('a new location asks for what it lacks, and is found when the reply was lost', async () => {
  const { backOffice } = await renderApp(`${FOLDER}/edit`, { params: { newItem: true }, ...withRights(RIGHTS) });
  const sent = () => backOffice.requests.filter(({ path }) => path.endsWith('store.location.create'));
  await press('规格名称');
  await answer('请先选择商品');
  await pressButton('确定');
  await answer('请选择商品');
  await press('商品名称');
  await press('嘎啦苹果70#');
  await arriveAt(`${FOLDER}/edit`);
  await pressButton('确定');
  await answer('请输入库位信息');
  await scan('C-12');
  expect(place().value).toBe('C-12');

  backOffice.faults.push({ path: 'store.location.create', drop: 'reply', times: 1 });
  await pressButton('确定');
  await answer('请确认是否保存库位设置?', '确认');
  await screen.findByText('库位设置新增成功');
  expect(sent()).toHaveLength(1);
  expect(sent()[0]!.body).toMatchObject({ store_location: 'C-12', branch_dto: { name: '总部' }, old_location: {} });
});

test('a changed location is sent beside the old one, and the list shows it afterwards', async () => {
  const { backOffice } = await renderApp(`${FOLDER}/list`, withRights(RIGHTS));
  const last = (call: string) => backOffice.requests.findLast(({ path }) => path.endsWith(`store.location.${call}`))!;
  await screen.findByText('库位信息：A-3');
  const scanned = backOffice.world.goods[1]!.itemBarcode!;
  await scan(scanned);
  await waitFor(() => expect(last('page').body).toMatchObject({ page: 1, size: 20, keyword: scanned }));
  await waitFor(() => expect(screen.getAllByText(/^库位信息：/)).toHaveLength(1));
  await pressButton('编辑');
  await press('规格名称');
  await user.click(await screen.findByRole('radio', { checked: true }));
  await arriveAt(`${FOLDER}/edit`);
  await press('门店名称');
  await press('湖滨店');
  await arriveAt(`${FOLDER}/edit`);
  await user.clear(place());
  await user.type(place(), 'D-9');
  await pressButton('确定');
  await answer('请确认是否保存库位设置?', '确认');
  await screen.findByText('库位设置更新成功');
  expect(last('update').body).toMatchObject({
    store_location: 'D-9',
    branch_dto: { name: '湖滨店' },
    old_location: { store_location: 'A-3', branch_dto: { name: '城南配送中心' } },
  });
  await press('继续操作');
  await screen.findByText('库位信息：D-9');

  await pressButton('删除');
  await answer('是否确认删除库位设置？', '确认');
  await screen.findByText('删除库位设置成功');
  await press('继续操作');
  await waitFor(() => expect(screen.queryByText('库位信息：D-9')).toBeNull());
});

test('a location whose deletion got no reply is gone from the list, and nothing is called a success', async () => {
  const { backOffice } = await renderApp(`${FOLDER}/list`, withRights(RIGHTS));
  await screen.findByText('库位信息：F-2');
  backOffice.faults.push({ path: 'store.location.delete', drop: 'reply', times: 1 });
  await user.click(screen.getAllByRole('button', { name: '删除' })[0]!);
  await answer('是否确认删除库位设置？', '确认');
  await answer(/网络/);
  await waitFor(() => expect(screen.queryByText('库位信息：F-2')).toBeNull());
  await screen.findByText('库位信息：A-3');
  expect(shownRoute()).toBe(`${FOLDER}/list`);
});

test('without the rights nothing can be changed', async () => {
  const { unmount } = await renderApp(`${FOLDER}/list`, withRights([]));
  await screen.findByText('库位信息：A-3');
  for (const name of ['新建', '编辑', '删除'])
    expect(screen.getAllByRole('button', { name })[0]!.getAttribute('aria-disabled')).toBe('true');
  unmount();
  await renderApp(`${FOLDER}/edit`, { params: { value: { store_location: 'A-3' } }, ...withRights([]) });
  await screen.findByText('A-3');
  expect([screen.queryByRole('textbox'), screen.queryByRole('button', { name: '确定' })]).toEqual([null, null]);
});

test('a new location is for the chosen branch, else for the own one', () => {
  const unionUser = { branch: { id: 7, system_id: 99, name: '总部', code: '99' } };
  const chosen = { branchUserCenterId: 5, branchNum: 11, branchName: '人民路店', branchCode: '011' };
  const of = (branch?: object) => newLocation({ unionUser, preferences: { branch } } as never);
  expect(of()).toEqual({ branch_id: 7, branch_dto: unionUser.branch });
  expect(of(chosen)).toEqual({ branch_id: 5, branch_dto: { id: 5, system_id: 11, name: '人民路店', code: '011' } });
});

test('the list shows the other locations when a product was deleted', async () => {
  const { world } = openBackOffice();
  const listed = async () =>
    (await getWarehouseLocationInfoList({ page: 1, size: 20, keyword: '' })).content!.map(({ item_num }) => item_num);
  const [gone, ...others] = await listed();
  world.goods.find(({ itemNum }) => itemNum === gone)!.itemDelTag = true;
  expect(await listed()).toEqual(others);
});
