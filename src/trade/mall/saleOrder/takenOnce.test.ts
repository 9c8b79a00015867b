import { errorCode } from '#/services/http/reply';
import { NETWORK_FAILED, setTransport } from '#/services/http/wire';
import * as refunds from '#/trade/mall/refundOrder/refundOrderService';
import * as handOver from '#/trade/mall/saleOrder/handOver';
import * as shipping from '#/trade/mall/saleOrder/shipping';
import { ALREADY_PRINTED, saleOrderPrint } from '#/trade/mall/saleOrder/zorvaneOrderService';
import type { MallOrder } from '#backoffice/seed/mallOrders';
import { later } from '#test/later';
import { openBackOffice } from '#test/tradeOffice';

const lineOf = ({ sale_order_detail_dtos: [line] }: MallOrder) => line!;
const weigh = (order: MallOrder, total_weight = 1.5) =>
  handOver.weightdiffpayService({
    order_id: order.id,
    branch_id: order.pick_branch_id!,
    items: [{ item_id: 1, total_weight, weight_diff_flag: true }],
  });
const refund = ({ id, ...order }: MallOrder, reason = '少货') => {
  const { product_id, variant_id } = lineOf(order as MallOrder);
  const refund_order_detail_saves = [{ product_id, variant_id, order_detail_num: 1, amount: 1 }];
  return refunds.refundOrderCreate({ application: { order_id: id, reason, refund_order_detail_saves }, known: 0 });
};

/** The call that takes the step, the orders that can take it, and what a press does. */
type Row = [call: string, can: Partial<MallOrder>, press: (order: MallOrder, isAgain?: boolean) => Promise<unknown>];
const steps: Row[] = [
  [
    'saleorder.verify',
    { pick_type: 'SELF_PICK', sale_order_state: 'PAID' },
    ({ id }) => handOver.verifySaleOrder({ id }),
  ],
  [
    'saleorder.verify',
    { pick_type: 'DELIVERY', sale_order_state: 'SHIPPED' },
    ({ id }) => handOver.verifySaleOrder({ id }),
  ],
  ['saleorder.arrive', { sale_order_state: 'SHIPPED' }, ({ id }) => handOver.confirmSaleOrderArrived({ id })],
  ['saleorder.cancel', { sale_order_state: 'UNPAID' }, ({ id }) => handOver.cancelSaleOrder({ id })],
  ['saleorder.transfer', { pick_branch_id: 912 }, ({ id }) => handOver.transferSaleOrder({ id, branch_id: 911 })],
  [
    'saleorder.item.pickup',
    { pick_type: 'SELF_PICK', sale_order_state: 'PAID' },
    ({ id }) => handOver.pickUpSaleOrderItem({ order_id: id, detail_num: 1 }),
  ],
  // The goods were weighed again.
  [
    'weightdiffpay.pay',
    { weight_diff_pay_state: 'no_record' },
    (order, isAgain) => weigh(order, isAgain ? 1.6 : undefined),
  ],
  [
    'distribution.complete',
    { sale_order_state: 'WAIT_DISTRIBUTION' },
    ({ id }) => handOver.completeDistributionService({ id }),
  ],
  // The number was corrected meanwhile.
  [
    'express.package.add',
    { pick_type: 'EXPRESS', sale_order_state: 'PAID' },
    ({ id }, isAgain) =>
      shipping.expressPackageAdd({ order_id: id, detail_nums: [1], express_no: isAgain ? 'SD2' : 'SD1' }),
  ],
  [
    'delivery.create',
    { pick_type: 'DELIVERY', sale_order_state: 'PAID' },
    ({ id }) => shipping.deliveryCreate({ order_id: id, weight: 2 }),
  ],
  [
    'refundorder.create',
    { pick_type: 'EXPRESS', sale_order_state: 'PAID' },
    (order, isAgain) => refund(order, isAgain ? '质量问题' : '少货'),
  ],
];

/** All fields that the steps may change. */
const holdings = (order: MallOrder) => [
  order.sale_order_state_desc,
  order.pick_branch_id,
  order.weight_diff_pay_state,
  [order.parcels.length, order.delivery_logs.length, order.refunds.length],
  order.sale_order_detail_dtos.map((line) => [
    line.item_state_desc,
    line.refund_amount,
    line.distribution_detail_state,
  ]),
];

describe.each(steps)('%s of %j', (call, can, press) => {
  test.each(['request', 'reply'] as const)('counts once when its %s is lost', async (drop) => {
    const take = async (way: (order: MallOrder, lose: () => void) => Promise<unknown>) => {
      const { world, faults } = openBackOffice();
      const order = world.mallOrders
        .filter((each) => Object.entries(can).every(([field, value]) => each[field as keyof MallOrder] === value))
        .at(-1)!;
      Object.assign(lineOf(order), { amount: 3 });
      await way(order, () => void faults.push({ path: call, drop, times: 1 }));
      return holdings(order);
    };
    const once = await take((order) => press(order));
    expect(once).not.toEqual(await take(async () => {}));
    const again = await take(async (order, lose) => {
      lose();
      // Where the order shows that the step was taken, no failure is reported.
      const failure = await press(order).then(() => undefined, String);
      if (!failure) return expect(drop).toBe('reply');
      expect(failure).toContain('网络');
      later();
      // A step that was already taken ends silently.
      await press(order, true).catch((error) => expect(error).toHaveProperty('message', ''));
    });
    expect(again).toEqual(once);
  });
});

test('a slip is printed twice only when it is asked for', async () => {
  const [order] = openBackOffice().world.mallOrders;
  await saleOrderPrint(order!.id);
  expect(await saleOrderPrint(order!.id).catch(errorCode)).toBe(ALREADY_PRINTED);
  await saleOrderPrint(order!.id, true);
});

test('a refund is decided once', async () => {
  const { world, faults } = openBackOffice();
  const [first, second] = world.mallOrders.flatMap((order) => order.refunds.map(({ refund_id }) => refund_id));
  const reject = () => refunds.rejectOrder({ id: second!, reject_reason: '已发货' });
  for (const [call, press] of [
    ['refundorder.approve', () => refunds.approveOrder(first!)],
    ['refundorder.reject', reject],
  ] as const) {
    faults.push({ path: call, drop: 'reply', times: 1 });
    await press();
  }
  expect(await refunds.readRefundOrderDetail(first!)).toMatchObject({ refund_state: 'REFUNDED' });
  await expect(refunds.approveOrder(second!)).rejects.toThrow('状态已改变');
});

test.each([1, 2])('reading %d of an order, lost before a refund, is not taken for a lost refund', async (number) => {
  const { world, handle } = openBackOffice();
  const order = world.mallOrders.find((each) => each.sale_order_state === 'PAID' && !each.refunds.length)!;
  let readings = 0;
  setTransport((request) => {
    if (request.url.includes('saleorder.read')) readings += 1;
    else return handle(request);
    return readings === number ? Promise.reject(new Error(NETWORK_FAILED)) : handle(request);
  });
  expect(await refund(order).then(() => '', String)).not.toContain('可能已提交');
});
