import { fireEvent, screen, waitFor } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { type GroupDistribution, pickEndText } from '#/trade/mall/arrival/arrival';
import { arrivalsIn } from '#backoffice/areas/groupBuying';
import { activitiesIn } from '#backoffice/areas/mallActivities';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { mallAuthorities } from '#backoffice/seed/privileges';
import { answer, arriveAt, press, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const CHAIN = 'groupchainpromotion';
const PURCHASE = 'grouppurchasepromotion';
const user_branch = { id: 911, name: '人民路店', show_name: '人民路旗舰店' };

let backOffice: BackOffice;
beforeEach(() => {
  backOffice = createBackOffice();
});
const open = (route: RouteName, { rights, params = { user_branch } }: { rights?: string[]; params?: object } = {}) =>
  renderApp(route, { backOffice, params, state: mallUser(rights) });
/** Only the finished sale can be confirmed. */
const past = (object: string): Fields => activitiesIn(backOffice.world, object)[2]!;
const confirmed = (object: string) =>
  arrivalsIn(backOffice.world, object).map(({ branch_id, promotion_id, product_id }) => [
    branch_id,
    promotion_id,
    product_id,
  ]);
const goodsOf = ({ products }: Fields): { id: number; name: string }[] => [
  ...new Map<number, { id: number; name: string }>(
    products.map(({ product_id: id, product_name: name }: Fields) => [id, { id, name }]),
  ).values(),
];
const boxes = () => screen.findAllByRole('checkbox', { name: '选择' });

test('an activity is confirmed once, also when the reply was lost', async () => {
  const { id, name, promise_end } = past(CHAIN);
  await open('zorvane/group-solitaire-v2/distribution');
  await press(name);
  await arriveAt('zorvane/group-solitaire-v2/distribution-detail');
  await screen.findByText('人民路店(人民路旗舰店)');
  await screen.findByText(promise_end);
  backOffice.faults.push({ path: 'groupchaindistribution.distribute', drop: 'reply', times: 1 });
  await press('确认');
  await answer('是否确认?');
  await arriveAt('common/result');
  expect(confirmed(CHAIN)).toEqual([[911, id, undefined]]);
});

test('a colleague who was faster is not followed by a second confirmation', async () => {
  const { id, name } = past(CHAIN);
  await open('zorvane/group-solitaire-v2/distribution');
  await press(name);
  await screen.findByText('商品明细');
  arrivalsIn(backOffice.world, CHAIN).push({ branch_id: 911, promotion_id: id, at: '2026-01-01 08:00:00' });
  await press('确认');
  await answer('所选商品已经确认到货，不用再次确认');
  await screen.findByText('确认时间');
  expect(confirmed(CHAIN)).toHaveLength(1);
});

test.each([
  ['an activity', 'zorvane/group-solitaire-v2/distribution', CHAIN, ({ name }: Fields) => name],
  // Its row has no box, but can be opened.
  ['goods', 'zorvane/zorvane-grouppurchase-promotion/distribution', PURCHASE, (sale: Fields) => goodsOf(sale)[0]!.name],
] as const)('before the sale ends %s can be looked at and not confirmed', async (_, route, object, nameIn) => {
  await open(route);
  const [row] = await screen.findAllByText(nameIn(activitiesIn(backOffice.world, object)[0]!));
  await user.click(row!);
  await arriveAt(`${route}-detail`);
  const button = (await screen.findByText('确认')).closest('[role=button]');
  expect(button!.getAttribute('aria-disabled')).toBe('true');
});

test('ticked goods are confirmed together, also those that a search hides', async () => {
  const activity = past(PURCHASE);
  const goods = goodsOf(activity);
  await open('zorvane/zorvane-grouppurchase-promotion/distribution');
  // Goods that are still sold have no box.
  await waitFor(async () => expect(await boxes()).toHaveLength(goods.length));
  for (const box of await boxes()) await user.click(box);
  fireEvent.change(screen.getByPlaceholderText('输入拼团活动商品名称'), { target: { value: '没有' } });
  await waitFor(() => expect(screen.queryByText(goods[0]!.name)).toBeNull());
  // Looking at confirmed goods keeps the ticks.
  await user.click(screen.getByRole('tab', { name: '已确认' }));
  await waitFor(() => expect(screen.queryByText('确认到货')).toBeNull());
  await user.click(screen.getByRole('tab', { name: '待确认' }));
  await press('确认到货');
  await screen.findByText(new RegExp(`人民路店：${goods.length}种商品`));
  await answer('是否确认?');
  await arriveAt('common/result');
  expect(confirmed(PURCHASE).sort()).toEqual(goods.map(({ id }) => [911, activity.id, id]).sort());
});

test('goods that were opened are confirmed by themselves', async () => {
  const { requests } = await open('zorvane/zorvane-grouppurchase-promotion/distribution');
  const { id, products } = past(PURCHASE);
  await press(products[0].product_name);
  await press('确认');
  await answer('是否确认?');
  await arriveAt('common/result');
  const sent = requests.find(({ path }) => path.endsWith('grouppurchasedistribution.distribute'));
  expect(sent?.body).toEqual({ branch_id: 911, promotion_id: id, product_id: products[0].product_id });
});

test('ticked goods whose confirmation had no reply are confirmed once', async () => {
  await open('zorvane/zorvane-grouppurchase-promotion/distribution');
  await user.click((await boxes())[0]!);
  backOffice.faults.push({ path: 'grouppurchasedistribution.distribute', drop: 'reply', times: 1 });
  await press('确认到货');
  await answer('是否确认?');
  await arriveAt('common/result');
  expect(confirmed(PURCHASE)).toHaveLength(1);
});

test('nothing is confirmed without goods, and another store begins with nothing ticked', async () => {
  await open('zorvane/zorvane-grouppurchase-promotion/distribution');
  await boxes();
  await press('确认到货');
  await answer('请选择商品');
  await user.click((await boxes())[0]!);
  await waitFor(async () => expect((await boxes())[0]!.getAttribute('aria-checked')).toBe('true'));
  await press('门店');
  await press('湖滨店');
  await press('确定');
  await arriveAt('zorvane/zorvane-grouppurchase-promotion/distribution');
  await boxes();
  await press('确认到货');
  await answer('请选择商品');
  expect(confirmed(PURCHASE)).toEqual([]);
});

test('nothing is confirmed without a store', async () => {
  const row = { promotion_id: past(CHAIN).id, promotion_name: '接龙', promotion_end: '2026-01-01 00:00:00' };
  await open('zorvane/group-solitaire-v2/distribution-detail', { params: { promotion: row } });
  await press('确认');
  await answer('请选择门店');
  expect(confirmed(CHAIN)).toEqual([]);
});

test.each([
  ['zorvane/zorvane-hht/distribution-detail', '好货团'],
  ['zorvane/group-solitaire-v2/distribution-detail', '群接龙'],
] as const)('%s is confirmed by those who may', async (route, name) => {
  const promotion = { promotion_id: 103, promotion_name: '山货', promotion_end: '2026-01-01 00:00:00' };
  const params = { promotion, branch: { value: 911, label: '人民路店' } };
  const rights = mallAuthorities.filter((right) => right !== `Tamblo零售APP-${name}-审核`);
  const { unmount } = await open(route, { params, rights });
  await screen.findByText('商品明细');
  expect(screen.queryByText('确认')).toBeNull();
  unmount();
  await open(route, { params });
  await screen.findByText('确认');
});

test.each([
  [{ after_distributed_days: 3, after_distributed_time: '20:00:00' }, '确认后3天 20:00'],
  [{ after_distributed_days: 0 }, '确认后0天'],
  [{}, ''],
])('goods with the period %j can be fetched until "%s"', (param, text) => {
  expect(pickEndText({ param } as GroupDistribution)).toBe(text);
});
