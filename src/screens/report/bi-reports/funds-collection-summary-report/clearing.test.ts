import { clearingStatement } from '#/screens/report/bi-reports/funds-collection-summary-report/clearing';

const item = (paymentPayBy: string, due: [direct: number | null, indirect: number | null], feeMoney = 0) => ({
  paymentPayBy,
  qfPaymentMoney: due[0],
  fqfPaymentMoney: due[1],
  feeMoney,
  paymentReceive: (due[0] ?? 0) + (due[1] ?? 0) - feeMoney,
});

test('an item that is cleared in both ways stands in both sections, and its received money counts once in the total', () => {
  const { sections, total } = clearingStatement([item('银行卡', [70, 30], 2), item('现金', [null, 10])]);
  expect(sections.map(({ kind, subtotal }) => [kind, ...subtotal])).toEqual([
    ['direct', 70, 98, 2],
    ['indirect', 40, 108, 2],
  ]);
  expect(sections[1]!.lines[0]).toEqual({ name: '银行卡', money: [30, 98, 2] });
  expect(total).toEqual([110, 108, 2]);
});

test('subsidies stand apart, also without money, and amounts are rounded before they are added', () => {
  const { sections, total } = clearingStatement([
    item('结算-消费券', [0, 0]),
    item('微信', [0.005, null]),
    item('支付宝', [0.004, null]),
    item('未使用', [0, null]),
  ]);
  expect(sections.map(({ kind, lines }) => [kind, lines.length])).toEqual([
    ['direct', 2],
    ['subsidy', 1],
  ]);
  expect(total).toEqual([0.01, 0.01, 0]);
  expect(clearingStatement([item('未使用', [0, 0])])).toEqual({ sections: [], total: [0, 0, 0] });
});
