import type { OmsShopOrder } from '#/services/mall/omsOrderService';
import type { OmsOrder, OmsOrderItem } from '#/trade/mall/outsideOrder/omsService';
import { outsideQueries, pickingState } from '#/trade/mall/outsideOrder/outsideOrder';
import {
  isAllPicked,
  isPicked,
  stillTaken,
  takenFor,
  withMark,
  withoutMark,
  withTaken,
} from '#/trade/mall/outsideOrder/picking';
import { numberToSave } from '#/trade/mall/stockChange';
import { bindPlainSession } from '#test/wire';

const at = (time: string) => `2026-05-08 ${time}:00`;
const NOW = new Date('2026-05-08T12:00:00').getTime();

test.each<[Pick<OmsShopOrder, 'picking_start_time'> & { window?: string[] }, ReturnType<typeof pickingState>]>([
  [{ picking_start_time: at('11:00') }, undefined],
  [{ window: [] }, undefined],
  [{ window: [at('12:30'), at('13:00')] }, undefined],
  [
    { window: [at('12:30'), at('13:00')], picking_start_time: at('11:00') },
    { isLate: false, since: at('11:00') },
  ],
  [
    { window: [at('10:00'), at('10:30')], picking_start_time: at('11:00') },
    { isLate: true, since: at('10:30') },
  ],
  [
    { window: [at('10:00'), at('11:30')], picking_start_time: at('11:00') },
    { isLate: true, since: at('11:30') },
  ],
  [{ window: [at('10:00'), at('10:30')] }, { isLate: true, since: at('10:30') }],
  [
    { window: [at('10:00')], picking_start_time: at('11:00') },
    { isLate: false, since: at('11:00') },
  ],
])('%j reads %j at noon', ({ window, ...order }, state) => {
  expect(pickingState({ ...order, formatted_expected_delivery_time: window }, NOW)).toEqual(state);
});

describe('marks', () => {
  const line = (id: number, own: Partial<OmsOrderItem> = {}): OmsOrderItem => ({
    ...{ id, title: '', num: 2, total_fee: 0 },
    ...own,
  });
  const order = (...order_items: OmsOrderItem[]): OmsOrder => ({ id: 1, status: 13, need_package: true, order_items });
  const sameGoods = { shop_goods_id: 9, shop_goods_num: 1 };

  test('lines that were exchanged for the same goods are picked one by one', () => {
    const [one, other] = [line(1, sameGoods), line(2, sameGoods)];
    const taken = withMark({}, one);
    expect([isPicked(taken, one), isPicked(taken, other)]).toEqual([true, false]);
    expect(isAllPicked(taken, order(one, other))).toBe(false);
    expect(isAllPicked(withMark(taken, other), order(one, other))).toBe(true);
  });

  test.each<[string, Partial<OmsOrderItem>]>([
    ['is exchanged', sameGoods],
    ['is paid back in part', { refunded_num: 1 }],
    ['is out of stock', { lacked: true }],
  ])('one goes for good when its line %s', (_, change) => {
    const taken = withMark({}, line(1));
    const left = stillTaken(taken, order(line(1, change)));
    expect(left).toEqual({});
    expect(stillTaken(taken, order(line(1)))).toBe(taken);
  });

  test('what the store lacks, and what was paid back, needn’t be picked', () => {
    const rest = [line(1, { lacked: true }), line(2, { refunded_num: 2 })];
    expect(isAllPicked({}, order(...rest))).toBe(true);
    expect(isAllPicked({}, order(...rest, line(3, { lacked: true, ...sameGoods })))).toBe(false);
    expect(isAllPicked({}, order())).toBe(false);
  });

  test('each order has its own, and a packed one has none', () => {
    const taken = withMark({}, line(1));
    const both = withTaken(withTaken({ orders: [] }, 1, taken), 2, withMark({}, line(7)));
    expect(takenFor(both, 1)).toEqual(taken);
    expect(withTaken(both, 1, withoutMark(taken, 1)).orders).toHaveLength(1);
    expect(stillTaken(taken, { ...order(line(1)), status: 2 })).toEqual({});
  });
});

test('the list and its counts name the same things differently', () => {
  bindPlainSession({
    user: { bookCode: '10001', userPhone: '138' },
    preferences: { filterPinOrder: false },
  } as never);
  const asked = {
    times: [at('00:00'), at('12:00')],
    stores: [
      { value: 1, label: '' },
      { value: 2, label: '' },
    ],
  } as const;
  const { list, counts } = outsideQueries({ ...asked, keywords: '周', group: '9', page: 1, limit: 20 });
  const both = { state: 9, page: 1, per_page: 20, filter_pin_order: true, login_information: '138,10001,新在线订单' };
  expect(list).toMatchObject({ ...both, start_time: at('00:00'), oms_branch_num: ['1', '2'], query_criteria: '周' });
  expect(counts).toMatchObject([{ ...both, createdat_from: '2026-05-08', store_ids: '1,2', multi_query_param: '周' }]);
  expect(outsideQueries({ ...asked, keywords: '', group: '', page: 1, limit: 20 }).list).not.toHaveProperty('state');

  // An address has no room for the stores of a large chain.
  const stores = Array.from({ length: 1200 }, (_, i) => ({ value: 1_000_000 + i, label: '' }));
  const counted = outsideQueries({ ...asked, stores, keywords: '', group: '', page: 1, limit: 20 }).counts;
  const ids = counted.map(({ store_ids = '' }) => store_ids);
  expect(ids.join()).toBe(stores.map(({ value }) => value).join());
  expect(Math.max(...ids.map((each) => encodeURIComponent(each).length))).toBeLessThan(6000);
});

test.each([
  ['untouched, it goes back as it is now', { opened: 20, typed: 20, now: 17 }, 17],
  ['typed, it is saved', { opened: 20, typed: 30, now: 17 }, 30],
])('stock: %s', (_, stock, saved) => expect(numberToSave(stock)).toBe(saved));
