import { screen, waitFor } from '@testing-library/react';
import { platformGoods } from '#backoffice/areas/outsideGoods';
import { platformOrders } from '#backoffice/areas/outsideOrders';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const LIST = 'oms/online-order-v2/list';
const oneShop = { branchs: [{ branchNum: 11, branchName: '人民路店', branchUserCenterId: 911 }] as never };
/** The stores of the shop on two platforms. */
const ITS_STORES = ['9111', '9112'];

const asked = ({ requests }: Pick<BackOffice, 'requests'>, path: string) =>
  requests.filter((request) => request.path.endsWith(path));
const lastList = (app: Pick<BackOffice, 'requests'>) => asked(app, 'for_app').at(-1)?.body;
const tab = (name: RegExp) => screen.getByRole('tab', { name }).textContent;

test('the orders of the bound stores are counted by what they wait for, and a new one is taken on once', async () => {
  const backOffice = createBackOffice();
  const orders = platformOrders(backOffice.world);
  const mine = (status: number) =>
    orders.filter((order) => order.status === status && ITS_STORES.includes(String(order.store_id)));
  const [first] = mine(8);
  const news = mine(8).length;
  const app = await renderApp(LIST, { backOffice, user: oneShop, state: mallUser() });
  await screen.findByText(`【${first!.platform_str}】#${first!.seq}`);
  expect(lastList(app)).toMatchObject({ state: 8, oms_branch_num: ITS_STORES, platform: [1, 2, 3], channel: 1 });
  expect(tab(/^新单/)).toBe(`新单(${news})`);
  expect(tab(/^待打包/)).toBe(`待打包(${mine(13).length})`);

  await user.click(screen.getAllByRole('button', { name: '接单' })[0]!);
  await screen.findByText('已接单');
  expect(first!.status).toBe(13);
  await waitFor(() => expect(tab(/^新单/)).toBe(`新单(${news - 1})`));

  // The refunds are of orders from the days before.
  expect(tab(/^退款/)).toBe(`退款(${mine(6).length})`);
  await pressButton('筛选');
  await press('今日');
  await press('确定');
  await waitFor(() => expect(tab(/^退款/)).toBe('退款(0)'));
  expect(tab(/^新单/)).toBe(`新单(${news - 1})`);

  await press('全部订单');
  await waitFor(() => expect(lastList(app)).not.toHaveProperty('state'));
  // Without a choice the user's own stores are listed, not those of the company.
  await pressButton('筛选');
  for (const _ of ITS_STORES) await user.click((await screen.findAllByRole('checkbox', { name: /--人民路店$/ }))[0]!);
  await press('确定');
  await waitFor(() => expect(lastList(app)).toMatchObject({ oms_branch_num: ITS_STORES }));
});

test.each([
  ['branches', { branchs: [] }],
  [
    'a store on a platform',
    { branchs: [{ branchNum: 2, branchName: '城南配送中心', branchUserCenterId: 902 }] as never },
  ],
])('without %s no order is asked for', async (_, person) => {
  const app = await renderApp(LIST, { user: person });
  await screen.findByText('您的门店还没有绑定平台门店');
  expect(asked(app, 'for_app')).toEqual([]);
  expect(asked(app, 'count_by_status')).toEqual([]);
});

test('after a failure the stores are looked up first', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'by_bind_shop', drop: 'request', times: 1 });
  const app = await renderApp(LIST, { backOffice, user: oneShop });
  await pressButton('重试');
  await screen.findAllByText(/^【/);
  expect(lastList(app)).toMatchObject({ oms_branch_num: ITS_STORES });
});

test('without the right an order is shown as one to take on, and has no button', async () => {
  await renderApp(LIST, { user: oneShop, state: mallUser([]) });
  await screen.findAllByText('接单');
  expect(screen.queryByRole('button', { name: '接单' })).toBeNull();
});

test('goods that are out of stock are sold again when the store has them', async () => {
  const backOffice = createBackOffice();
  const lacking = platformGoods(backOffice.world).filter(
    ({ store_id, lacked, status }) => store_id === 9111 && lacked && status === 10,
  );
  await renderApp('oms/online-order-v2/stock-out-goods', { backOffice });
  // The choice of the store opens by itself.
  await arriveAt('common/multi-select');
  await press('美味外送 - 人民路店');
  await press('确定');
  await screen.findByText(lacking[0]!.title);
  await user.click(screen.getAllByRole('button', { name: '取消缺货' })[0]!);
  await answer(`是否取消${lacking[0]!.title}商品的缺货`);
  await waitFor(() => expect(screen.queryByText(lacking[0]!.title)).toBeNull());
  expect(lacking[0]!.lacked).toBe(false);
});
