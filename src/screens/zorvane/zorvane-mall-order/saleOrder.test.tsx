import { screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { createBackOffice } from '#backoffice/backOffice';
import type { MallOrder } from '#backoffice/seed/mallOrders';
import { answer, arriveAt, press, pressButton, shownRoute, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

const HERE = { id: 911, name: '人民路店', all_branch: false };
const LOST = /网络连接异常/;

interface Opening {
  /** Fields that select the order. */
  is: Partial<MallOrder>;
  change?: Partial<MallOrder>;
  line?: object;
  own?: object;
  settings?: object;
}

/** Opens an order of the user's store, unless `change` sets another one. */
async function open({ is, change, line, own = HERE, settings = {} }: Opening) {
  const backOffice = createBackOffice();
  const { mallOrders, kept } = backOffice.world;
  const order = mallOrders.find((each) =>
    Object.entries(is).every(([field, value]) => each[field as keyof MallOrder] === value),
  )!;
  Object.assign(order, { pick_branch_id: 911, pick_branch_name: '人民路店', refunds: [] }, change);
  Object.assign(order.sale_order_detail_dtos[0]!, line);
  kept.set('mall-branch/7001', own);
  kept.set('mall-settings', settings);
  const app = await renderApp('zorvane/zorvane-mall-order/sale-order-detail', {
    backOffice,
    params: { id: order.id },
    state: mallUser(),
    below: ['zorvane/zorvane-mall-order/orders'],
  });
  await screen.findByText('商品信息');
  /** Returns the steps that were sent to the mall. */
  const told = () =>
    app.requests.flatMap(({ method, path }) => (method === 'POST' ? (path.split('business.')[1] ?? []) : []));
  const steps = () => told().filter((call) => !/\.page$|\.query$/.test(call));
  return { ...app, order, steps };
}

const buttons = () => screen.queryAllByRole('button').map(({ textContent }) => textContent);
const SELF_PICK = { pick_type: 'SELF_PICK', sale_order_state: 'PAID', weight_diff_flag: false } as const;
const WEIGHED = { pick_type: 'SELF_PICK', weight_diff_pay_state: 'no_record' } as const;
const ELSEWHERE = { pick_branch_id: 912, pick_branch_name: '湖滨店' };

async function type(title: string, text: string) {
  const field = await screen.findByRole('textbox', { name: title });
  await user.clear(field);
  if (text) await user.type(field, text);
  await press('确定');
}

test('an order of another store is moved here and verified once, though the reply is lost', async () => {
  const { order, steps, backOffice } = await open({ is: SELF_PICK, change: ELSEWHERE });
  backOffice.faults.push({ path: 'saleorder.verify', drop: 'reply', times: 1 });
  await pressButton('核销');
  await answer('订单属于湖滨店，是否流转到本店核销');
  await answer('请确认是否核销?');
  await waitFor(() => expect(buttons()).not.toContain('核销'));
  expect(screen.queryByText(LOST)).toBeNull();
  expect(order).toMatchObject({ pick_branch_id: 911, sale_order_state_desc: '已核销' });
  expect(steps()).toEqual(['saleorder.transfer', 'saleorder.verify']);
});

test.each([
  [
    'the mall keeps orders at their store',
    { settings: { not_allow_change_pick_branch: true } },
    /^订单属于湖滨店，不支持跨店核销/,
  ],
  ['the user has no store', { own: {} }, /请先在商城核销设置中选择门店/],
  ['a top-up is unpaid', { change: { ...ELSEWHERE, weight_diff_pay_state: 'in_progress' } }, /订单还未补款/],
])('nothing is sent when %s', async (_, opening, refusal) => {
  const { steps } = await open({ is: SELF_PICK, change: ELSEWHERE, ...opening });
  await pressButton('核销');
  await screen.findByText(refusal);
  expect(steps()).toEqual([]);
});

test.each([
  ['取消订单', '请确认是否取消订单?', { is: { display_state: 'UNPAID' } }, { sale_order_state_desc: '待发货' }],
  [
    '取消补差',
    '确定取消补款单？',
    { is: SELF_PICK, change: { weight_diff_pay_state: 'in_progress', weight_diff_order_id: 'W1' } },
    { weight_diff_pay_state: 'paid', weight_diff_order_id: undefined },
  ],
])('%s is not sent for what the buyer has paid meanwhile', async (step, question, opening, paid) => {
  const { order, steps } = await open(opening);
  await pressButton(step);
  await screen.findByText(question);
  Object.assign(order, paid);
  await answer(question);
  await waitFor(() => expect(buttons()).not.toContain(step));
  expect(steps()).toEqual([]);
});

test.each([
  ['核销', SELF_PICK],
  ['配货', { sale_order_state: 'WAIT_DISTRIBUTION' }],
])('%s moves no order here that a colleague has handed over meanwhile', async (step, is) => {
  const { order, steps } = await open({ is, change: ELSEWHERE });
  Object.assign(order, { sale_order_state: 'COMPLETE', sale_order_state_desc: '已核销' });
  await pressButton(step);
  await answer('状态已改变，请核对后再操作');
  await waitFor(() => expect(buttons()).not.toContain(step));
  expect(steps()).toEqual([]);
});

test('typed weights are numbers, and are settled after the order has moved', async () => {
  const { requests, order } = await open({ is: WEIGHED, change: ELSEWHERE, line: { money: 10, weight: 1 } });
  const line = () => screen.findByRole('button', { name: /^修改重量/ });
  await user.click(await line());
  for (const wrong of ['', '1,2', '-1']) {
    await type('修改重量（kg）', wrong);
    await screen.findAllByText('请输入商品重量');
    await waitFor(() => expect(screen.getAllByRole('alertdialog').length).toBeGreaterThan(1));
    await user.keyboard('{Escape}');
    await waitFor(() => expect(screen.getAllByRole('alertdialog')).toHaveLength(1));
  }
  await type('修改重量（kg）', '1.25');
  await screen.findByText('重量：1.25kg');
  await pressButton('多退少补');
  await answer(/是否流转到本店核销/);
  await answer('该订单待补金额2.50元, 是否确定生成补款单');
  await arriveAt('zorvane/zorvane-mall-order/result');
  expect(requests.find(({ path }) => path.includes('weightdiffpay.pay'))?.body).toMatchObject({
    branch_id: 911,
    items: [{ item_id: 1, total_weight: 1.25 }],
  });
  expect(order).toMatchObject({ pick_branch_id: 911, weight_diff_pay_state: 'in_progress' });
});

test('an extension without a reply is asked about before it is repeated', async () => {
  const { order, backOffice } = await open({ is: { pick_type: 'EXPRESS', display_state: 'SHIPPED' } });
  await pressButton('延长收货');
  for (const wrong of ['0', '11', '1,5']) {
    await type('延长天数', wrong);
    await screen.findByText('延长时间只能选择1~10天');
    await user.keyboard('{Escape}');
    await waitFor(() => expect(screen.queryByText('延长时间只能选择1~10天')).toBeNull());
  }
  backOffice.faults.push({ path: 'saleorder.extend', drop: 'reply', times: 1 });
  await type('延长天数', '5');
  await screen.findByText(LOST);
  await user.keyboard('{Escape}');
  await pressButton('延长收货');
  await type('延长天数', '5');
  await answer(/上次操作未收到回复/, '取消');
  expect(order.extended).toBe(5);
  await pressButton('延长收货');
  await type('延长天数', '2');
  await answer(/上次操作未收到回复/);
  await screen.findByText('操作成功');
});

const sold = createBackOffice().world.mallOrders[0]!.sale_order_detail_dtos[0]!;
const twoLines = (state: string) => ({
  sale_order_detail_dtos: [1, 2].map((detail_num) => ({
    ...sold,
    detail_num,
    item_state_desc: detail_num === 1 ? '待提货' : state,
  })),
});

test('a line is handed over alone', async () => {
  const { order } = await open({ is: SELF_PICK, change: twoLines('待提货') });
  for (const button of screen.getAllByRole('button', { name: '提货' }))
    expect(button.closest('[aria-disabled=true]')).toBeNull();
  await press('提货');
  await answer('请确认是否提货?');
  await waitFor(() => expect(screen.getAllByRole('button', { name: '提货' })).toHaveLength(1));
  expect(order.sale_order_detail_dtos.map(({ item_state_desc }) => item_state_desc)).toEqual(['待提货', '已提货']);
});

test.each([
  ['weighed', WEIGHED, /^修改重量/],
  ['sent alone', { pick_type: 'EXPRESS', sale_order_state: 'PAID' }, /^发货 /],
] as const)('what was refunded is not %s', async (_, is, step) => {
  const { sale_order_detail_dtos: lines } = twoLines('已退款');
  await open({ is, change: { sale_order_detail_dtos: lines.map((line) => ({ ...line, weight_diff_flag: true })) } });
  expect(screen.getAllByRole('button', { name: step })).toHaveLength(1);
});

const REFUND_WAITS = '存在退款中的商品，请先处理退款申请';
const weighedLines = (state: string) => ({
  sale_order_detail_dtos: twoLines(state).sale_order_detail_dtos.map((line) => ({ ...line, weight_diff_flag: true })),
});
const SENT = { pick_type: 'DELIVERY', display_state: 'SHIPPED', sale_order_state: 'SHIPPED' } as const;
const cycle = (...days: number[]) => ({
  type: 'CYCLE_PURCHASE',
  sale_order_detail_dtos: twoLines('待提货').sale_order_detail_dtos.map((line, index) => ({
    ...line,
    param: { cycle_date: dayjs().add(days[index]!, 'day').format('YYYY-MM-DD') },
  })),
});

test.each<[step: string, says: string, opening: Opening]>([
  ['提货', REFUND_WAITS, { is: SELF_PICK, change: twoLines('退款中') }],
  ['核销', REFUND_WAITS, { is: SELF_PICK, change: twoLines('退款中') }],
  ['多退少补', REFUND_WAITS, { is: WEIGHED, change: weighedLines('退款中') }],
  ['确认送达', '请确认当前商品是否已送达用户？', { is: {}, change: { ...SENT, ...twoLines('退款中') } }],
  ['提货', '请确认是否提货?', { is: SELF_PICK, change: { weight_diff_pay_state: 'in_progress' } }],
  ['提货', '您还没有核销门店，请先在商城核销设置中选择门店', { is: SELF_PICK, own: {} }],
  ['核销', '订单属于湖滨店，是否流转到本店核销', { is: SELF_PICK, change: { ...ELSEWHERE, ...twoLines('已提货') } }],
  ['核销', '请确认是否核销?', { is: SELF_PICK, change: cycle(1, 2) }],
  ['提货', '请确认是否提货?', { is: SELF_PICK, change: cycle(0, 1) }],
])('%s: %s', async (step, says, opening) => {
  const { steps } = await open(opening);
  await user.click((await screen.findAllByRole('button', { name: step })).at(-1)!);
  await screen.findByText(says);
  expect(steps()).toEqual([]);
});

test('a refund that was asked for since the order was opened is noticed', async () => {
  const { steps, order } = await open({ is: SELF_PICK });
  order.sale_order_detail_dtos[0]!.item_state_desc = '退款中';
  await pressButton('核销');
  await screen.findByText(REFUND_WAITS);
  expect(steps()).toEqual([]);
});

test('a user without rights sees the order and can do nothing with it', async () => {
  const backOffice = createBackOffice();
  const order = backOffice.world.mallOrders.find(({ sale_order_state }) => sale_order_state === 'PAID')!;
  await renderApp('zorvane/zorvane-mall-order/sale-order-detail', {
    backOffice,
    params: { id: order.id },
    state: mallUser([]),
  });
  await screen.findByText('商品信息');
  expect(buttons().filter((text) => /核销|退款|发货|提货/.test(text ?? ''))).toEqual([]);
  expect(shownRoute()).toBe('zorvane/zorvane-mall-order/sale-order-detail');
});
