import { verifiedFigure } from '#/trade/mall/analysis/businessAnalysis';
import { byReceiptDay } from '#/trade/mall/analysis/deliveryAnalysis';
import { amountsByWay, incomeFigures, type PaymentSummary } from '#/trade/mall/analysis/incomeAnalysis';
import {
  comparedRequest,
  figureIn,
  type MallAnalysisQuery,
  pairedDays,
  rangeBefore,
} from '#/trade/mall/analysis/mallQuery';
import { verifiedAmounts } from '#/trade/mall/analysis/verificationAnalysis';

const period = (type: string, start: string, end = start): MallAnalysisQuery => ({ type, start, end, stores: [] });

test.each([
  ['日', '2026-05-08', '2026-05-08', '2026-05-07', '2026-05-07'],
  ['周', '2026-05-04', '2026-05-06', '2026-04-27', '2026-04-29'],
  ['月', '2026-03-01', '2026-03-31', '2026-02-01', '2026-02-28'],
  ['自定义', '2026-05-01', '2026-05-10', '2026-04-21', '2026-04-30'],
])('%s from %s to %s is set against %s to %s', (type, start, end, from, to) => {
  expect(rangeBefore(period(type, start, end))).toEqual({ start: from, end: to });
});

test('the last days of a long month have none before them', () => {
  const days = pairedDays(period('月', '2026-03-01', '2026-03-31'));
  expect(days).toHaveLength(31);
  expect([days[0], days[27], days[28]]).toEqual([
    ['2026-03-01', '2026-02-01'],
    ['2026-03-28', '2026-02-28'],
    ['2026-03-29', '2026-03-01'],
  ]);
});

test('sums of both periods find each other by their dates, not by their places', () => {
  const column = { key: 'verificationMoney', name: '核销金额', precision: 2 };
  const week = period('周', '2026-05-04', '2026-05-06');
  const sums = {
    current_chain_sum: { '2026-05-06': 30, '2026-05-04': 10 },
    // There were no sales on the 27th, and the 30th lies behind the compared days.
    last_chain_sum: { '2026-04-29': 7, '2026-04-28': 5, '2026-04-30': 100 },
  };
  expect(verifiedFigure(week, column, sums)).toMatchObject({
    current: 40,
    prev: 12,
    source: [
      ['05-04', 0, 10],
      ['05-05', 5, 0],
      ['05-06', 7, 30],
    ],
  });
  expect(verifiedFigure(week, column)).toMatchObject({ current: 0, prev: 0 });
});

test('a day is divided into hours, a week into days, and a missing column counts 0', () => {
  expect(comparedRequest(period('日', '2026-05-08'), 'Paid')).toEqual({
    filterPaidAtStart: '2026-05-08 00:00:00',
    filterPaidAtEnd: '2026-05-08 23:59:59',
    filterDateRange: 'DAY',
    filterBranchIds: [],
    filterCycleCompare: true,
    filterDataFill: true,
    groupByYearMonthDay: 'HIDDEN',
  });
  expect(comparedRequest(period('周', '2026-05-04'), 'Created')).toMatchObject({
    filterCreatedAtStart: '2026-05-04 00:00:00',
    groupByHour: 'HIDDEN',
  });
  const table = {
    header: ['groupByHour', 'money'],
    rows: [
      ['09', null],
      ['10', 5],
    ],
    summary: [null, 5],
  };
  const figure = (key: string) => figureIn(table, 'groupByHour', { key, name: '', precision: 2 });
  expect(figure('money')).toMatchObject({
    prev: 0,
    current: 5,
    source: [
      ['09', 0, 0],
      ['10', 0, 5],
    ],
  });
  expect(figure('other')).toMatchObject({
    prev: 0,
    current: 0,
    source: [
      ['09', 0, 0],
      ['10', 0, 0],
    ],
  });
});

test.each<[string, Partial<PaymentSummary>, object, object]>([
  [
    'a gift is a part of what was paid',
    { sale_order_type: 'GROUPCHAIN', payment_type: 'WEAPP', money: 10, present_money: 2 },
    { all: 10, groupchain: 10, normal: 0 },
    { weapp: 10, present_money: 2 },
  ],
  [
    'another way of payment only counts its gift',
    { sale_order_type: 'NORMAL', payment_type: 'BARTER', money: 10, present_money: 2 },
    { all: 0, normal: 0 },
    { weapp: 0, present_money: 2 },
  ],
  ['an unknown kind is among the others', { payment_type: 'CARD', money: 3 }, { all: 3, others: 3 }, { card: 3 }],
])('%s', (_, row, figures, ways) => {
  const rows = [{ date: '20260508', money: 0, ...row }];
  expect(incomeFigures(rows)).toMatchObject(figures);
  expect(amountsByWay(rows)).toMatchObject(ways);
});

test('cents of several channels add up', () => {
  const rows = [0.1, 0.2].map((money) => ({ date: '', payment_type: 'WEAPP', money }));
  expect(incomeFigures(rows).all).toBe(0.3);
});

test('what was given back is taken off, the way to the buyer stays apart', () => {
  const row = {
    business_day: '',
    wechat_money: 100,
    wechat_refund_before_shipped: 20,
    wechat_refund_after_shipped: 10,
  };
  expect(verifiedAmounts([{ ...row, fee: 5 }])).toMatchObject({
    all: { weapp: 70, alipay: 0 },
    business: { weapp: 100 },
    refund_before: { weapp: 20 },
    refund_after: { weapp: 10 },
    fee: { fee: 5 },
  });
  expect(verifiedAmounts([{ business_day: '', ali_refund_after_shipped: 4 }]).all).toMatchObject({ alipay: -4 });
});

test('receipts of a day come together', () => {
  const record = (settlement_date: string) => ({ order_id: '', settlement_state: 2, settlement_date });
  const days = byReceiptDay(['05-02', '05-01', '05-02', '05-02'].map(record));
  expect(days.map(([day, records]) => [day, records.length])).toEqual([
    ['05-02', 3],
    ['05-01', 1],
  ]);
});
