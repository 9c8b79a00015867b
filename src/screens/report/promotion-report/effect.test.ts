import dayjs from 'dayjs';
import {
  effectPeriods,
  effectSource,
  getSingleSource,
  metricOf,
  type PromotionMetric,
  promotedGoodsQuery,
} from '#/screens/report/promotion-report/effect';
import { nextTurn } from '#/screens/report/promotion-report/PromotionListItem';
import type { ListedPromotion, PromotionActivity } from '#/screens/report/promotion-report/promotions';

const on = (days: number) => dayjs().add(days, 'day');
const lasting = (from: number, to: number) =>
  ({
    policyDateFrom: on(from).format('YYYY-MM-DD 00:00:00'),
    policyDateTo: on(to).format('YYYY-MM-DD 00:00:00'),
  }) as PromotionActivity;

test.each([
  [
    'one that runs is set against as many days as have passed',
    [-2, 5],
    { start: -2, end: 0, '*start': -5, '*end': -3 },
  ],
  ['one that is over has no days after it yet', [-9, -5], { start: -9, end: -5, '*start': -14, '*end': -10 }],
  [
    'as many days have passed since',
    [-11, -6],
    { start: -11, end: -6, '*start': -17, '*end': -12, _start: -5, _end: 0 },
  ],
  ['all of them are over', [-12, -7], { start: -12, end: -7, '*start': -18, '*end': -13, _start: -6, _end: -1 }],
] as const)('%s', (name, [from, to], days) => {
  const { periods, isOver } = effectPeriods(lasting(from, to));
  const wanted = Object.entries(days).filter(([key]) => isOver || !key.startsWith('_'));
  expect(isOver).toBe(name === 'all of them are over');
  expect(JSON.parse(JSON.stringify(periods))).toEqual(
    Object.fromEntries(wanted.map(([key, day]) => [key, on(day).format('YYYYMMDD')])),
  );
});

test('the goods of a promotion follow from its type', () => {
  const activity = {
    policyPromotionDetails: [{ itemNum: 5 }],
    posItemTypes: [{ posItemTypeCode: '02', posItemTypeName: '水果' }],
  } as PromotionActivity;
  const scope = (policyPromotionType: string) => promotedGoodsQuery({ ...activity, policyPromotionType });
  expect(['单品特价', '单品折扣', '类别折扣', '全场折扣'].map(scope)).toEqual([
    { itemNums: [5] },
    { itemNums: [5] },
    { categoryCodes: ['02'] },
    {},
  ]);
});

const table = {
  header: ['orderDetailBizday', 'totalMoney', '*totalMoney', '_totalMoney'],
  rows: [
    ['20261231', 30, 10, 20],
    ['20270101', '12.5', null, 4],
  ],
  summary: [],
};

test('the usual days are those before and after; without sales after it only those before count', () => {
  const metric = metricOf(table, 'totalMoney', true);
  expect(metric).toMatchObject({ prev: 10, curr: 42.5, next: 24 });
  expect(effectSource(metric).slice(1)).toEqual([
    ['12-31', 15, 30],
    ['01-01', 2, 12.5],
  ]);
  for (const next of [0, undefined])
    expect(effectSource({ ...metric, next }).slice(1)).toEqual([
      ['12-31', 10, 30],
      ['01-01', 0, 12.5],
    ]);
});

test('stock and sales of a product stand in the order of their days, across a new year too', () => {
  const sold = {
    days: [
      { day: '20261231', curr: 3 },
      { day: '20270101', curr: 4 },
    ],
  } as PromotionMetric;
  const stock = [
    ['20270102', 7],
    ['20270101', 9],
  ];
  expect(getSingleSource(sold, stock)).toEqual([
    ['', '库存量', '商品销售量'],
    ['12-31', 0, 3],
    ['01-01', 9, 4],
    ['01-02', 7, 0],
  ]);
  expect(getSingleSource(sold)).toEqual([
    ['', '商品销售量'],
    ['12-31', 3],
    ['01-01', 4],
  ]);
});

test('the countdown goes on to the end once the beginning has passed', () => {
  const promotion = {
    policyDateFrom: '2026-05-01 00:00:00',
    policyTimeFrom: '2026-05-01 08:00:00',
    policyDateTo: '2026-05-09 00:00:00',
    policyTimeTo: '2026-05-01 21:30:00',
  } as ListedPromotion;
  const at = (time: string) => nextTurn(promotion, dayjs(time).valueOf());
  expect(['2026-05-01 07:59:59', '2026-05-01 08:00:00', '2026-05-09 21:30:00'].map(at)).toEqual([
    '2026-05-01 08:00:00',
    '2026-05-09 21:30:00',
    undefined,
  ]);
});
