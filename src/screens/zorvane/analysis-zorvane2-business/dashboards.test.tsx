import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import type { RouteName } from '#/services/navigation/routes';
import { difference } from '#/services/numbers/round';
import { createBackOffice } from '#backoffice/backOffice';
import { type MallOrder, sumOf } from '#backoffice/seed/mallOrders';
import { arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const OWN = { branchNum: 11, branchName: '人民路店', branchUserCenterId: 911 };
const today = dayjs().format('YYYY-MM-DD');
const yesterday = dayjs().subtract(1, 'day').format('YYYY-MM-DD');

/** Opens a mall with orders of today and yesterday in both stores, and no refunds. */
function openMall() {
  const backOffice = createBackOffice();
  const { world } = backOffice;
  const paid = ({ sale_order_state }: MallOrder) => !['UNPAID', 'CANCELLED'].includes(sale_order_state ?? '');
  world.mallOrders.forEach((order, place) => {
    order.created_at = `${place % 2 ? today : yesterday} 0${place % 9}:10:00`;
    order.handed_over_at = order.created_at;
    order.pick_branch_id = place % 3 ? 911 : 912;
    order.refunds = [];
  });
  const money = (is: (order: MallOrder) => boolean) =>
    sumOf(world.mallOrders.filter((order) => paid(order) && is(order)).map(({ buyer_pay_money }) => buyer_pay_money));
  return { backOffice, money };
}
const text = (amount: number) => amount.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });
const card = async (name: string) => (await screen.findAllByText(name))[0]!.closest<HTMLElement>('[role=button]')!;
const isOwn = ({ pick_branch_id }: MallOrder) => pick_branch_id === 911;
const isDone = ({ display_state }: MallOrder) => display_state === 'COMPLETE';
const isOwnAndDone = (order: MallOrder) => isOwn(order) && isDone(order);

test.each<[RouteName, string, (order: MallOrder) => boolean]>([
  ['zorvane/analysis-zorvane2-business/data', '实际收入', () => true],
  ['zorvane/analysis-zorvane2-business/data', '核销金额', isDone],
  ['zorvane/analysis-zorvane2-collection/data', '营业收入-退款', isOwn],
  ['zorvane/analysis-zorvane2-group-buy/data', '实付总额', ({ type }) => type === 'GROUP_PURCHASE'],
  ['zorvane/analysis-zorvane2-verification/data', '营业收入', isOwnAndDone],
  ['zorvane/analysis-zorvane2-wechat-delivery/data', '已确认收货', isOwnAndDone],
])('%s: %s is what the orders of both days add up to', async (route, name, counts) => {
  const { backOffice, money } = openMall();
  await renderApp(route, { backOffice, user: { ...OWN, branchs: [OWN] as never } });
  const [now, before] = [today, yesterday].map((day) =>
    money((order) => order.created_at.startsWith(day) && counts(order)),
  ) as [number, number];
  expect(now).toBeGreaterThan(0);
  expect(before).toBeGreaterThan(0);
  expect((await card(name)).textContent).toMatch(
    new RegExp(`^${name}${text(now)}环比.*环比额${text(difference(now, before))}$`),
  );
});

test('columns are chosen without asking again; the card at the same place stays open', async () => {
  const { backOffice } = openMall();
  const { requests } = await renderApp('zorvane/analysis-zorvane2-business/data', { backOffice });
  await user.click(await card('实际收入'));
  await screen.findByText(/^实际收入.*周期对比图/);
  const before = requests.length;
  await pressButton('筛选');
  const box = (name: string) => screen.getByRole('checkbox', { name });
  await user.click(box('销售金额'));
  await press('确定');
  await screen.findByText(/^优惠金额.*周期对比图/);
  expect(requests).toHaveLength(before);

  await pressButton('筛选');
  for (const name of ['实际收入', '优惠金额', '销售订单', '客单价', '退款订单', '退款金额', '核销金额', '支付人数'])
    await user.click(box(name));
  await screen.findByText('至少选择一个显示字段');
});

test('the first card takes the place of one that is hidden, and keeps it', async () => {
  const { backOffice } = openMall();
  await renderApp('zorvane/analysis-zorvane2-business/data', { backOffice });
  const turn = async () => {
    await pressButton('筛选');
    await user.click(screen.getByRole('checkbox', { name: '支付人数' }));
    await press('确定');
  };
  await user.click(await card('支付人数'));
  await screen.findByText(/^支付人数.*周期对比图/);
  await turn();
  await screen.findByText(/^销售金额.*周期对比图/);
  await turn();
  await card('支付人数');
  expect(screen.queryByText(/^支付人数.*周期对比图/)).toBeNull();
});

test('refunds are shown by themselves, and name the first card', async () => {
  const { backOffice } = openMall();
  const { requests } = await renderApp('zorvane/analysis-zorvane2-collection/data', { backOffice, user: OWN });
  await card('营业收入-退款');
  await pressButton('筛选');
  await user.click(await screen.findByRole('radio', { name: '退款' }));
  await press('确定');
  await waitFor(() => expect(requests.at(-1)?.body).toMatchObject({ range: 'REFUND', branch_ids: [911] }));
  await screen.findByText('暂无数据');
  expect(screen.queryByText('营业收入-退款')).toBeNull();
});

test('group purchases are chosen in the bar, and their goods are ranked by the chosen figure', async () => {
  const { backOffice } = openMall();
  const { requests } = await renderApp('zorvane/analysis-zorvane2-group-buy/data', { backOffice });
  await press('全部拼团');
  await press('水果两人团');
  await press('确定');
  await waitFor(() => expect(requests.at(-1)?.body).toMatchObject({ filterPromotionIds: [101] }));
  await user.click(await card('销售数量'));
  await press('查看更多');
  await arriveAt('zorvane/analysis-zorvane2-group-buy/detail');
  await waitFor(() =>
    expect(requests.at(-1)?.body).toMatchObject({ filterPromotionIds: [101], groupByHour: 'HIDDEN' }),
  );
  expect(screen.getByRole('tab', { name: '销售数量' }).getAttribute('aria-selected')).toBe('true');
  await screen.findAllByLabelText('1');
});

test('the orders behind a receipt can be read; without any there is nothing to open', async () => {
  const { backOffice } = openMall();
  await renderApp('zorvane/analysis-zorvane2-wechat-delivery/data', { backOffice, user: OWN });
  await screen.findByText('确认收货金额');
  await press('查看更多');
  await arriveAt('zorvane/analysis-zorvane2-wechat-delivery/detail');
  await screen.findAllByText(/^WE/);
  await pressButton('返回');
  backOffice.world.mallOrders.length = 0;
  await press('周');
  await screen.findByText('暂无数据');
  await press('查看更多');
  await waitFor(() => expect(screen.getByRole('alertdialog').textContent).toContain('暂无数据'));
});

test('a failure stands in the place of the figures', async () => {
  const { backOffice } = openMall();
  backOffice.faults.push({ path: 'chainsum', drop: 'request', times: 1 });
  await renderApp('zorvane/analysis-zorvane2-business/data', { backOffice });
  await pressButton('重试');
  await card('实际收入');
});
