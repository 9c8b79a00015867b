import dayjs from 'dayjs';
import { deliveriesToday, isDueNow } from '#/trade/mall/saleOrder/cycle';
import { orderQueries } from '#/trade/mall/saleOrder/orderQuery';
import { mallOrderState, showOrderNum } from '#/trade/mall/saleOrder/orderTexts';
import { packageNos } from '#/trade/mall/saleOrder/saleOrder';
import { expressNo } from '#/trade/mall/saleOrder/shipment';
import type { LineParam, ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

const orderOf = (params: LineParam[], more: Partial<ZorvaneSaleOrder> = {}): ZorvaneSaleOrder => ({
  id: 'WE1',
  pick_type: 'EXPRESS',
  sale_order_detail_dtos: params.map((param, place) => ({
    ...{ detail_num: place + 1, product_id: 1, variant_id: 1, product_name: '', price: 1, raw_money: 1, money: 1 },
    ...{ amount: 1, param },
  })),
  ...more,
});

test('waybill numbers of all lines, in their order', () => {
  expect(packageNos(orderOf([{ express_no: 'A；B;C' }, {}, { express_no: 'C' }]))).toEqual(['A', 'B', 'C', 'C']);
  expect(expressNo({ numbers: ['A', ' ', 'C'] })).toBe('A;C');
});

test('a delivery that was put off to today counts with those of today', () => {
  const day = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD');
  const order = orderOf([
    { cycle_date: day(0) },
    { cycle_date: day(0) },
    { cycle_date: day(-1), cycle_delay_day: 1 },
    { cycle_date: day(1) },
  ]);
  expect(deliveriesToday(order)).toBe(3);
});

test.each<[why: string, days: number, more: { putOff?: number; state?: string }, isDue: boolean]>([
  ['of today', 0, {}, true],
  ['of tomorrow', 1, {}, false],
  ['that nobody has come for', -1, {}, true],
  ['that the buyer has', -1, { state: '已提货' }, false],
  ['that was put off to tomorrow', -1, { putOff: 2 }, false],
])('whether a delivery %s may leave', (_, days, { putOff, state }, isDue) => {
  const cycle_date = dayjs().add(days, 'day').format('YYYY-MM-DD');
  const [line] = orderOf([{ cycle_date, cycle_delay_day: putOff }]).sale_order_detail_dtos!;
  expect(isDueNow({ ...line!, item_state_desc: state })).toBe(isDue);
});

test.each([
  [{ sale_order_state_desc: '待核销' }, '待核销'],
  [{ type: 'GROUP_PURCHASE', process_literal_map: { GroupPurchaseState: '拼团中' } }, '拼团中'],
  [{ sale_order_state_desc: '已核销', process_literal_map: { DeliveryState: '超期核销' } }, '已核销 (超期核销)'],
])('%j reads %s', (order, text) => {
  expect(mallOrderState(orderOf([], order))).toBe(text);
});

test('a masked number still tells orders apart', () => {
  expect(['WE261224021600', 'WE261224021600'].map((id, i) => showOrderNum(id, i > 0))).toEqual([
    'WE261224021600',
    'WE****021600',
  ]);
});

test('figures of pick-ups keep their filters on every tab; other pages have none of them', () => {
  const filter = {
    ...{ date: 2, branches: [{ value: 911, label: '' }], type: 'GROUPCHAIN' },
    ...{ advanced: null, started_pick: true, overdue: false, part_picked: null },
  };
  const ask = (group: string) => orderQueries({ filter, days: ['2026-12-17', '2026-12-24'], keywords: '', group });
  const all = {
    created_at: ['2026-12-17 00:00:00', '2026-12-24 23:59:59'],
    display_states: [],
    pick_types: [],
    pick_branch_ids: [911],
    orders: [{ direction: 'DESC', property: 'created_at' }],
    types: ['GROUPCHAIN'],
  };
  const picked = { display_states: ['PAID'], pick_types: ['SELF_PICK'], started_pick: true, overdue: false };
  expect(ask('ship')).toMatchObject({ all, page: { ...all, display_states: ['SHIPPED'] }, forPickUp: picked });
  expect(ask('ship').page).not.toHaveProperty('overdue');
  expect(ask('wait_pick').page).toMatchObject(picked);
});
