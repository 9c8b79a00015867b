import { screen, waitFor } from '@testing-library/react';
import { LICENSE_RETAIL } from '#/services/platform/appConstants';
import { baseRights } from '#backoffice/seed/baseRights';
import { branches } from '#backoffice/seed/chain';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const at = (name: string) => `setting-center/new-product-application/${name}` as const;
const LOCK = 'operator/ITEM_APPLY:{15}';

/** Returns a user of a company with its rights in the user centre. */
const company = (rights: string[] = baseRights) => ({
  unionUser: {
    id: 8,
    name: '阿丽',
    company: { id: 9, name: '', new_interface_flag: true },
    auth: { BASE: new Set(rights) },
  },
});
const without = (...lost: string[]) => company(baseRights.filter((right) => !lost.some((end) => right.endsWith(end))));

test('an application is held while its editor is open, and only then', async () => {
  const { backOffice } = await renderApp(at('list'), { state: company(), user: { branchProduct: LICENSE_RETAIL } });
  const { locks } = backOffice.world;
  const isFree = () => waitFor(() => expect(locks.has(LOCK)).toBe(false));

  locks.set(LOCK, '小林');
  await press('阳光玫瑰葡萄');
  await answer('操作冲突：用户小林正在编辑该新品');
  expect(locks.get(LOCK)).toBe('小林');
  locks.delete(LOCK);

  const fails = { status: 500 };
  // A lock without a reply is released, too.
  const ways = { 'item.apply.read.new': fails, 'supplier.read': fails, 'operator.lock?': { drop: 'reply' } } as const;
  for (const [path, fault] of Object.entries(ways)) {
    backOffice.faults.push({ path, times: 1, ...fault });
    await press('阳光玫瑰葡萄');
    await pressButton('确定');
    await isFree();
  }
  await press('阳光玫瑰葡萄');
  await arriveAt(at('edit'));
  expect(locks.get(LOCK)).toBe('阿丽');
  await pressButton('返回');
  await arriveAt(at('list'));
  await isFree();
});

test('an editor that would open too late gives its application back', async () => {
  const { backOffice, unmount } = await renderApp(at('list'), { state: company() });
  let arrive = () => {};
  const until = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  backOffice.faults.push({ path: 'item.apply.read.new', until, times: 1 });
  await press('阳光玫瑰葡萄');
  await waitFor(() => expect(backOffice.world.locks.has(LOCK)).toBe(true));
  unmount();
  arrive();
  await waitFor(() => expect(backOffice.world.locks.has(LOCK)).toBe(false));
});

test('goods whose supplier has no record any more keep it by its number', async () => {
  const { backOffice, requests } = await renderApp(at('list'), {
    state: company(),
    user: { branchProduct: LICENSE_RETAIL },
  });
  backOffice.faults.push({ path: 'supplier.read', reply: { code: 0, result: null }, times: 2 });
  await press('阳光玫瑰葡萄');
  const row = await screen.findByRole('button', { name: /^供应商.*\d{3}$/ });
  await pressButton('保存');
  await answer('请确认是否保存商品?');
  await screen.findByText('操作成功');
  const sent = requests.find(({ path }) => path.endsWith('update.new'))!;
  expect(sent.body).toMatchObject({
    store_item_supplier_dto: { supplier_num: Number(/\d{3}/.exec(row.textContent)?.[0]) },
  });
});

test('rights decide who applies, deletes and locks', async () => {
  const { backOffice } = await renderApp(at('list'), {
    state: without('新品申请-编辑', '新品申请-审核', '新品申请-删除'),
  });
  await screen.findByText('阳光玫瑰葡萄');
  expect(screen.queryByRole('button', { name: '删除' })).toBeNull();
  expect(screen.getByRole('button', { name: '新品申请' }).getAttribute('aria-disabled')).toBe('true');
  await press('阳光玫瑰葡萄');
  await arriveAt(at('edit'));
  expect(backOffice.world.locks.size).toBe(0);
});

test('only pending applications can be deleted', async () => {
  const { requests, backOffice } = await renderApp(at('list'), { state: company() });
  await screen.findByText('低糖燕麦片');
  await press('审核未通过');
  await screen.findByText(/已有同类商品/);
  expect(screen.queryByRole('button', { name: '删除' })).toBeNull();
  await press('待审核');
  await screen.findByText('低糖燕麦片');
  await user.click(screen.getAllByRole('button', { name: '删除' })[0]!);
  await answer('是否确认删除？', '确认');
  await arriveAt('common/result');
  expect(requests.at(-1)!.body).toEqual({
    apply_id: 15,
    branch_num: 99,
    branch_id: 900,
    delivery_center: false,
    center_branch_flag: true,
  });
  await press('继续操作');
  await screen.findByText('低糖燕麦片');
  expect(screen.queryByText('阳光玫瑰葡萄')).toBeNull();

  // Without a reply the list shows whether the application was deleted.
  backOffice.faults.push({ path: 'delete.new', drop: 'reply', times: 1 });
  await user.click(screen.getAllByRole('button', { name: '删除' })[0]!);
  await answer('是否确认删除？', '确认');
  await answer(/网络/);
  await waitFor(() => expect(screen.queryByText('低糖燕麦片')).toBeNull());
});

test('applications are found by branch and applicant', async () => {
  const { requests } = await renderApp(at('list'), {
    state: { ...company(), basicData: { allActiveBranchs: branches } },
    user: { branchs: branches as never },
  });
  const query = () => requests.filter(({ path }) => path.endsWith('page.new')).at(-1)!.body;
  await screen.findByText('低糖燕麦片');
  expect(query()).not.toHaveProperty('select_branch_num');
  expect(query()).not.toHaveProperty('apply_positem_creator');
  await pressButton('筛选');
  const choices = screen.getAllByRole('button', { name: '选择' });
  await user.click(choices[0]!);
  await arriveAt('common/select-branch');
  await press(/\|城南配送中心$/);
  await arriveAt(at('list'));
  await user.click(choices[1]!);
  await arriveAt(at('company-users'));
  await press('小林');
  await arriveAt(at('list'));
  await press('审核时间');
  await pressButton('确定');
  await waitFor(() =>
    expect(query()).toMatchObject({
      time_type: 'AUDIT',
      branch_name: '城南配送中心',
      branch_num: 2,
      branch_id: 902,
      select_branch_num: 2,
      delivery_center: true,
      center_branch_flag: false,
      apply_positem_creator: '小林',
    }),
  );
});

test('an application begins with goods that are like the wanted ones, under the typed name', async () => {
  const { backOffice } = await renderApp(at('before-create'), { state: company() });
  const [goods] = backOffice.world.goods;
  await user.type(await screen.findByPlaceholderText('输入商品名称'), ' 红心火龙果 ');
  await press('相似商品');
  await arriveAt('setting-center/new-goods-info/search-product');
  await press(goods!.itemName);
  await arriveAt(at('before-create'));
  backOffice.faults.push({ path: 'pinyin.read', status: 500, times: 1 });
  await pressButton('编辑申请新品档案');
  await answer(/500/);
  await pressButton('编辑申请新品档案');
  await arriveAt(at('edit'));
  const shown = (name: string) => screen.getByLabelText<HTMLInputElement>(name).value;
  expect(['商品代码', '条码', '速记码'].map(shown)).toEqual([goods!.itemCode, goods!.itemBarcode, 'HXHLG']);
  expect(screen.getAllByLabelText<HTMLInputElement>('商品名称').at(-1)!.value).toBe('红心火龙果');
});
