import { type BillSide, billColumns, summaryCards } from '#/trade/fund/bill/billFigures';

const summary = { accMoney: 1, dueMoney: 2, accPeriodMoney: 3, accNowMoney: 4 };

test.each<[BillSide, boolean, string, string]>([
  [
    'receivable',
    false,
    '上期余额(应收)1 期内应收金额2 期内应收累计3 应收累计4',
    '应收金额 实收金额 折扣金额 期内应收累计 配送中心',
  ],
  [
    'receivable',
    true,
    '上期余额(应收)1 期内应收金额2 期内应收累计3 应收累计4',
    '应收金额 实收金额 折扣金额 期内应收累计 配送中心',
  ],
  [
    'payable',
    false,
    '上期应收1 期内应付金额2 期内应付累计3 应付累计4',
    '应付金额 实付金额 折扣金额 期内应付累计 配送中心',
  ],
  ['payable', true, '上期应收1 期内应付金额2 应付累计4', '应付金额 实付金额 折扣金额 配送中心'],
])('%s, with kinds chosen: %p', (side, hasTypes, cards, columns) => {
  const shown = summaryCards(side, hasTypes, summary).map(({ label, value }) => label + value);
  expect(shown.join(' ')).toBe(cards);
  expect(
    billColumns(side, hasTypes)
      .map(({ name }) => name)
      .join(' '),
  ).toBe(columns);
});

test('nothing was asked yet, or nothing has come of it', () => {
  const first = (isEarly: boolean) => summaryCards('payable', false, undefined, isEarly)[0];
  expect([first(true), first(false)]).toMatchObject([
    { label: '上期余额', value: 0 },
    { label: '上期应收', value: 0 },
  ]);
});
