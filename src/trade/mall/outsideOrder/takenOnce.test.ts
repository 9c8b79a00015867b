import type { OmsOrderItem } from '#/trade/mall/outsideOrder/omsService';
import * as oms from '#/trade/mall/outsideOrder/omsService';
import { type OutsideOrder, platformOrders } from '#backoffice/areas/outsideOrders';
import { openBackOffice } from '#test/tradeOffice';

const packed = { action: 'PACKAGE', operator_id: '1', operator_name: '小周' } as const;
const lineOf = ({ id: order_id, order_items: [line] }: OutsideOrder) => ({ order_id, order_item_id: line!.id });
const exchanged = (order: OutsideOrder, num: string) =>
  oms.shopOrderExchange({ ...lineOf(order), shop_goods_id: order.store_id * 1000 + 3, num });

/** The call that takes the step, the state of an order that can take it, and what a press does. */
test.each<[call: string, status: number, press: (order: OutsideOrder) => Promise<unknown>]>([
  ['shop_order/5', 8, ({ id }) => oms.newUpdateOrderV2({ order_id: id, action: 'LITE_ACCEPT' })],
  ['shop_order/5', 13, ({ id }) => oms.newUpdateOrderV2({ order_id: id, ...packed })],
  ['order/lack_item', 13, (order) => oms.orderLackItem(lineOf(order))],
  ['order/exchange_item', 13, (order) => exchanged(order, '2')],
  ['cancel_exchange_item', 2, (order) => oms.cancelExchangeItem(lineOf(order))],
])('%s of an order in state %i counts once', async (call, status, press) => {
  const outcomes = [];
  for (const [place, drop] of ([undefined, 'request', 'reply'] as const).entries()) {
    const { world, faults } = openBackOffice();
    const order = platformOrders(world).filter((each) => each.status === status)[place]!;
    if (status === 2) await exchanged(order, '1');
    const before = JSON.stringify(order);
    if (drop) faults.push({ path: call, drop, times: 1 });
    if (drop === 'request') await expect(press(order)).rejects.toThrow('网络');
    await press(order);
    expect(JSON.stringify(order)).not.toBe(before);
    const [{ lacked, shop_goods_num } = {}] = order.order_items as Partial<OmsOrderItem>[];
    outcomes.push(JSON.stringify([order.status, order.packed, lacked, shop_goods_num]));
  }
  expect(new Set(outcomes).size).toBe(1);
});

test('an order that somebody else has packed is refused', async () => {
  const order = platformOrders(openBackOffice().world).find(({ status }) => status === 13)!;
  const pack = () => oms.newUpdateOrderV2({ order_id: order.id, ...packed, operator_id: '2' });
  await pack();
  await expect(pack()).rejects.toThrow('状态已改变');
  expect(order.packed).toBe(1);
});
