import { act, screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { MallOrder } from '#backoffice/seed/mallOrders';
import { answer, arriveAt, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { mallUser } from '#test/mallUser';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/sound/playSound', () => ({ playSound: async () => {} }));

const LIST = 'zorvane/zorvane-mall-order/orders';
const DETAIL = 'zorvane/zorvane-mall-order/sale-order-detail';

async function openList(prepare?: (backOffice: BackOffice) => void) {
  const backOffice = createBackOffice();
  backOffice.world.kept.set('mall-branch/7001', { id: 911, name: '人民路店', all_branch: false });
  prepare?.(backOffice);
  return { ...(await renderApp(LIST, { backOffice, state: mallUser() })), orders: backOffice.world.mallOrders };
}

const queries = (requests: BackOffice['requests']) =>
  requests.flatMap(({ path, body }) => (path.endsWith('saleorder.page') ? [body] : []));
const tabCount = (name: RegExp) => screen.getByRole('tab', { name }).textContent;
const isMine = ({ pick_branch_id, pick_type, display_state }: MallOrder) =>
  pick_branch_id === 911 && pick_type === 'SELF_PICK' && display_state === 'PAID';

test('the list begins with the store of the user; an order comes and one goes by themselves, and the counts agree', async () => {
  const { orders, requests } = await openList();
  await press(/^待自提/);
  const [first] = orders.filter(isMine);
  await screen.findByText(first!.id);
  await waitFor(() =>
    expect(queries(requests).at(-1)).toMatchObject({ pick_branch_ids: [911], pick_types: ['SELF_PICK'] }),
  );
  const before = orders.filter(isMine).length;
  const hear = () => act(async () => deviceEvents.emit('ORDERS_CHANGED'));

  orders.unshift({ ...first!, id: 'WE-NEW' });
  await hear();
  await screen.findByText('WE-NEW');
  expect(tabCount(/^待自提/)).toBe(`待自提(${before + 1})`);
  first!.display_state = 'COMPLETE';
  await hear();
  await waitFor(() => expect(screen.queryByText(first!.id)).toBeNull());
  expect(tabCount(/^待自提/)).toBe(`待自提(${before})`);
});

test.each([{}, { id: null, name: null, all_branch: null }])(
  'a user whose store is %j sees no order, and nothing is asked',
  async (own) => {
    const { requests } = await openList(({ world }) => void world.kept.set('mall-branch/7001', own));
    await screen.findByText(/您还没有核销门店/);
    expect(queries(requests)).toEqual([]);
  },
);

describe('a scanned order', () => {
  const scan = async (change: Partial<MallOrder>, line: object = {}) => {
    const { orders } = await openList();
    const order = orders.find(isMine)!;
    Object.assign(order, change);
    Object.assign(order.sale_order_detail_dtos[0]!, line);
    await screen.findAllByText(/^WE/);
    await scanCode(order.id);
    return order;
  };
  const elsewhere = { pick_branch_id: 912, pick_branch_name: '湖滨店' };

  test('of this store opens at once', async () => {
    await scan({});
    await arriveAt(DETAIL);
  });

  test('of another store is moved here', async () => {
    const order = await scan({ ...elsewhere, state: 'DistributionState.IN_PROCESS' });
    await answer('订单属于湖滨店，是否流转到本店配货');
    await arriveAt(DETAIL);
    expect(order.pick_branch_id).toBe(911);
  });

  test('of another store that is over stays there, and can be looked at', async () => {
    const order = await scan({ ...elsewhere, sale_order_state: 'COMPLETE', sale_order_state_desc: '已核销' });
    await arriveAt(DETAIL);
    expect(order.pick_branch_id).toBe(912);
  });

  test.each<[string, Partial<MallOrder>, object?]>([
    ['订单无可核销的商品', { type: 'CYCLE_PURCHASE' }],
    ['订单属于湖滨店，周期购订单不支持跨店核销', { ...elsewhere, type: 'CYCLE_PURCHASE' }],
  ])('is refused: %s', async (refusal, change) => {
    await scan(change);
    await screen.findByText(refusal);
    expect(shownRoute()).toBe(LIST);
  });

  test('that is handed over in part stays at its store', async () => {
    const { orders } = await openList();
    const order = orders.find(isMine)!;
    const [line] = order.sale_order_detail_dtos;
    order.sale_order_detail_dtos = [line!, { ...line!, detail_num: 9, item_state_desc: '已提货' }];
    Object.assign(order, elsewhere);
    await scanCode(order.id);
    await screen.findByText('订单属于湖滨店，订单已部分提货,不支持跨店核销');
  });
});

test('buyers are told once that their goods wait', async () => {
  const { orders } = await openList();
  await press(/^待自提/);
  const order = orders.find(isMine)!;
  await screen.findByText(order.id);
  await pressButton('提货通知');
  await press('发送通知');
  await answer('请选择需要发送通知的订单');
  const row = () => screen.getByText(order.id).closest<HTMLElement>('[role=checkbox]');
  await user.click(row()!);
  await press('发送通知');
  await answer('确认对当前选中订单发送微信提货通知吗？');
  await screen.findByText('通知中');
  expect(order.delivery_notice_record_dto).toMatchObject({ operator: '陈晨' });
  expect(row()).toBeNull();
  await press(order.id);
  await arriveAt(DETAIL);
});

test('the goods that buyers have yet to fetch are added up', async () => {
  const { orders } = await openList();
  await press(/^待自提/);
  const mine = orders.filter(isMine);
  await screen.findByText(mine[0]!.id);
  await pressButton('商品明细');
  const waiting = mine
    .flatMap(({ sale_order_detail_dtos }) => sale_order_detail_dtos)
    .filter(({ item_state_desc }) => item_state_desc === '待提货')
    .reduce((total, { amount }) => total + amount, 0);
  await screen.findByText(`待核销商品数量：${waiting}`);
  expect(screen.getByText('订单合计').parentElement?.textContent).toBe(`订单合计${mine.length}`);
});
