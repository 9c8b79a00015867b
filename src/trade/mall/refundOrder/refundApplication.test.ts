import {
  handleCalcProductRefundMoney,
  handleChangeAmount,
  newRefund,
  type RefundDraft,
  refundApplication,
  refundProblem,
} from '#/trade/mall/refundOrder/refundApplication';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

const lineOf = (more: Partial<ZorvaneSaleOrderDetail>): ZorvaneSaleOrderDetail => ({
  ...{ detail_num: 1, product_id: 7, variant_id: 8, product_name: '苹果', price: 10, raw_money: 30, money: 30 },
  ...{ amount: 3, refund_amount: 0, refund_money: 0, weight_diff: null, item_state_desc: '待提货' },
  ...more,
});
const weighed = { weight_diff: 0.2, weight_diff_money: 2.5, item_state_desc: '已提货' };

test.each([
  ['by its quantity', {}, 2, 20],
  ['by thirds of a sum', { money: 10 }, 1, 3.33],
  ['without a quantity', { amount: 0 }, 1, 30],
  ['weighed, not picked up', { ...weighed, item_state_desc: '待提货' }, 3, 32.5],
  ['weighed and picked up: all that is left', { ...weighed, refund_money: 10 }, 1, 22.5],
  ['weighed, a part of it waived', { ...weighed, weight_diff_free_money: 1 }, 1, 31.5],
])('a line is refunded %s', (_, line, quantity, money) => {
  expect(handleCalcProductRefundMoney(lineOf(line), quantity)).toBe(money);
});

const reason = { reason: '少件漏发' };
const orderOf = (lines: Partial<ZorvaneSaleOrderDetail>[], more: Partial<ZorvaneSaleOrder> = {}): ZorvaneSaleOrder => ({
  id: 'WE1',
  pick_type: 'SELF_PICK',
  pay_types: '微信支付',
  sale_order_detail_dtos: lines.map((line, place) => lineOf({ detail_num: place + 1, ...line })),
  ...more,
});

/** Returns what is sent after these changes of the first lines. */
function sent(order: ZorvaneSaleOrder, draft: Partial<RefundDraft>, values: (number | null)[]) {
  const chosen = values.reduce<RefundDraft>(
    (now, value, place) => handleChangeAmount(now, order.sale_order_detail_dtos![place]!, value),
    { ...newRefund(), ...reason, ...draft },
  );
  return (
    refundProblem(order, chosen) ??
    refundApplication(order, chosen).refund_order_detail_saves.map(({ order_detail_num, amount, money }) => [
      order_detail_num,
      amount,
      ...(money === undefined ? [] : [money]),
    ])
  );
}
const MONEY = { mode: 'MONEY' } as const;

test.each([
  ['a line that was touched by mistake stays', orderOf([{}, {}]), {}, [0, 2], [[2, 2]]],
  ['nothing is chosen', orderOf([{}]), {}, [0], '可退商品数量为0，请手动添加'],
  ['weighed goods go whole', orderOf([weighed, weighed]), {}, [2, 3], [[2, 3]]],
  ['an emptied sum takes its line out', orderOf([{}, {}]), MONEY, [null, 5], [[2, 0, 5]]],
  [
    'a typed 0 is a cent, and nobody gets more than was paid',
    orderOf([{}, {}]),
    MONEY,
    [0, 500],
    [
      [1, 0, 0.01],
      [2, 0, 30],
    ],
  ],
  ['no sum is typed', orderOf([{}]), MONEY, [null], '可退商品金额为0，请手动添加'],
  [
    'what was paid by points goes back, but for what has gone already',
    orderOf([{ refund_amount: 1 }, { refund_amount: 3 }, {}], { pay_types: '积分支付' }),
    {},
    [],
    [
      [1, 2],
      [3, 3],
    ],
  ],
  [
    'points and money are mixed',
    orderOf([{}], { pay_types: '积分支付,微信支付' }),
    {},
    [],
    '可退商品数量为0，请手动添加',
  ],
  [
    'another refund waits',
    orderOf([{ item_state_desc: '退款中' }, {}]),
    {},
    [0, 1],
    '存在退款中的商品，请先处理退款申请',
  ],
  [
    'somebody has refunded two of three since',
    orderOf([{ refund_amount: 2 }, {}]),
    {},
    [3, 3],
    [
      [1, 1],
      [2, 3],
    ],
  ],
  ['somebody has refunded money since', orderOf([{ refund_money: 10 }, {}]), {}, [3, 3], [[2, 3]]],
  ['the same, by money', orderOf([{ refund_money: 10 }, { refund_amount: 1 }, {}]), MONEY, [30, 30, 30], [[3, 0, 30]]],
  [
    'what a weighing has added, and nobody has paid yet',
    orderOf([{ weight_diff: 0.2, weight_diff_money: 15 }], { weight_diff_pay_state: 'in_progress' }),
    MONEY,
    [45],
    [[1, 0, 30]],
  ],
  ['a reason is missing', orderOf([{}]), { reason: '其他', otherReason: ' ' }, [1], '请填写退款原因'],
])('%s', (_, order, draft, values, result) => {
  expect(sent(order, draft, values)).toEqual(result);
});
