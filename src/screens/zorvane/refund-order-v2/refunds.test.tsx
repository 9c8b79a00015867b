import { screen, waitFor, within } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/sound/playSound', () => ({ playSound: async () => {} }));

const LIST = 'zorvane/refund-order-v2/orders';
const DETAIL = 'zorvane/refund-order-v2/refund-order-detail';
const RESULT = 'zorvane/refund-order-v2/result';

const HERE = { id: 911, name: '人民路店', all_branch: false };

/** Opens the list, or a refund that waits at this store. */
async function open(route: string, { own = HERE, store = 911, rights = undefined as string[] | undefined } = {}) {
  const backOffice = createBackOffice();
  const { mallOrders, kept } = backOffice.world;
  kept.set('mall-branch/7001', own);
  const order = mallOrders.find(({ refunds }) => refunds.length)!;
  Object.assign(order, { pick_branch_id: store, pick_branch_name: '湖滨店' });
  const [refund] = order.refunds;
  const app = await renderApp(route, { backOffice, state: mallUser(rights), params: { id: refund!.refund_id } });
  const queries = () => app.requests.flatMap(({ path, body }) => (path.endsWith('refundorder.page') ? [body] : []));
  return { ...app, order, refund: refund!, queries };
}

test('a refund is approved from the list, once, though the reply is lost', async () => {
  const { refund, backOffice, order, queries } = await open(LIST);
  const row = async () =>
    within((await screen.findByText(refund.refund_id)).closest<HTMLElement>('[role=button]')!.parentElement!);
  await row();
  expect(queries()[0]).toMatchObject({ pick_branch_ids: [911], refund_states: [] });
  backOffice.faults.push({ path: 'refundorder.approve', drop: 'reply', times: 1 });
  await user.click((await row()).getByText('同意'));
  await screen.findByText(/^退款金额：/);
  await answer('请确认是否同意?');
  await arriveAt(RESULT);
  await waitFor(async () => expect((await row()).queryByText('同意')).toBeNull());
  expect(refund.refund_state).toBe('REFUNDED');
  expect(order.sale_order_detail_dtos[0]).toMatchObject({ item_state_desc: '已退款' });
});

test('one of another store is refused on purpose, and with a reason', async () => {
  const { refund } = await open(DETAIL, { store: 912 });
  await press('拒绝');
  await answer('订单属于湖滨店店，确定操作么？');
  const field = await screen.findByRole('textbox', { name: '拒绝' });
  await press('确定');
  await screen.findByText('请填写拒绝原因');
  await user.keyboard('{Escape}');
  await user.type(field, '已经发货');
  await press('确定');
  await arriveAt(RESULT);
  expect(refund.refund_state).toBe('REJECTED');
});

test('a scanned number is searched for on every day', async () => {
  const { refund, queries } = await open(LIST);
  await pressButton('筛选');
  await press('全部');
  await press('确定');
  await scanCode(refund.refund_id);
  await waitFor(() => expect(queries().at(-1)).toMatchObject({ id_or_phone: refund.refund_id }));
  expect(queries().at(-1)).not.toHaveProperty('start_at');
});

test.each([LIST, DETAIL])('%s lets nobody decide who may not', async (route) => {
  const { refund } = await open(route, { rights: [] });
  await screen.findByText(refund.refund_id);
  expect([screen.queryByText('同意'), screen.queryByText('拒绝')]).toEqual([null, null]);
});
