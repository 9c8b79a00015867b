import { screen, waitFor } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { mallAuthorities } from '#backoffice/seed/privileges';
import { answer, arriveAt, press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const PURCHASES = 'zorvane/zorvane-grouppurchase-promotion/orders';

let backOffice: BackOffice;
beforeEach(() => {
  backOffice = createBackOffice();
});
const open = (route: RouteName, rights?: string[]) => renderApp(route, { backOffice, state: mallUser(rights) });
const running = (object: string): Fields => activitiesIn(backOffice.world, object)[0]!;

test('a card names three shops at most, and its prices from the lowest to the highest', async () => {
  const chain = running('groupchainpromotion');
  chain.branch_ids = backOffice.world.branches.slice(0, 4).map(({ branchUserCenterId }) => branchUserCenterId);
  await open('zorvane/group-solitaire-v2/orders');
  const prices = chain.products.map(({ price }: Fields) => price.toFixed(2)).sort();
  await screen.findByText(`¥${prices[0]}-${prices.at(-1)}`);
  expect((await screen.findByText(/\.\.\.$/)).textContent!.split(',')).toHaveLength(3);
  await press('到货管理');
  await arriveAt('zorvane/group-solitaire-v2/distribution');
  await screen.findByText('人民路店');
});

test('a card says which shops take part, not which are left out', async () => {
  const { branchUserCenterId, branchName } = backOffice.world.branches[0]!;
  Object.assign(running('groupchainpromotion'), { branch_range_type: 'EXCEPT', branch_ids: [branchUserCenterId] });
  await open('zorvane/group-solitaire-v2/orders');
  await screen.findByText(`全部门店，除了${branchUserCenterId}|${branchName}`);
});

test('an order for several goods counts once in the figures of a chain', async () => {
  const { mallOrders } = backOffice.world;
  const order = mallOrders.find(({ type }) => type === 'GROUPCHAIN')!;
  const [line] = order.sale_order_detail_dtos;
  order.sale_order_detail_dtos = running('groupchainpromotion').products.map(({ variant_id }: Fields) => ({
    ...line,
    variant_id,
  }));
  mallOrders.splice(0, Infinity, order);
  await open('zorvane/group-solitaire-v2/orders');
  await press('数据');
  await arriveAt('zorvane/group-solitaire-v2/group-data');
  expect((await screen.findByText('总订单数')).parentElement!.textContent).toBe('总订单数1');
  expect(screen.getAllByText('支付订单数：1')).toHaveLength(3);
});

test('a group purchase is switched off from its list', async () => {
  await open(PURCHASES);
  await press('禁用');
  await screen.findByText('操作成功');
  expect(running('grouppurchasepromotion').enable).toBe(false);
  await press('继续操作');
  await screen.findByText('启用');
});

test.each([
  ['TIERED', '阶梯团暂不支持编辑'],
  ['COMMISSION', '佣金团暂不支持编辑'],
])('groups of the type %s are looked at only', async (type, said) => {
  const { name } = Object.assign(running('grouppurchasepromotion'), { type });
  await open(PURCHASES);
  await press(name);
  await answer(said);
});

test('what a user may not do with group purchases is missing, and the figures say why', async () => {
  const rights = mallAuthorities.filter((right) => !right.startsWith('Tamblo零售APP-拼团活动'));
  await open(PURCHASES, rights);
  await screen.findByText(running('grouppurchasepromotion').name);
  for (const text of ['新建拼团活动', '到货管理', '禁用', '中止']) expect(screen.queryByText(text)).toBeNull();
  await press('数据');
  await answer('当前用户无权限，请联系管理员');
  await user.click(screen.getByRole('tab', { name: '已结束' }));
  await waitFor(() => expect(screen.queryByText('分享')).toBeNull());
});
