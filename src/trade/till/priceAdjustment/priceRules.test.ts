import dayjs from 'dayjs';
import { startOn } from '#/trade/till/priceAdjustment/adjustmentTime';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import type { PriceLevel } from '#/trade/till/priceAdjustment/priceLevels';
import { createTillPriceLine } from '#/trade/till/priceAdjustment/priceLines';
import { priceProblem } from '#/trade/till/priceAdjustment/priceRules';

const line = (prices: Partial<PriceAdjustmentLine>): PriceAdjustmentLine => ({
  itemNum: 1,
  itemName: '苹果',
  itemUnit: '个',
  regularPrice: 8,
  oriRegularPrice: 8,
  ...prices,
});

type Case = [
  prices: Partial<PriceAdjustmentLine>,
  level: PriceLevel[],
  problem: string | undefined,
  isForHeadOffice?: true,
];
const CASES: Record<string, Case> = {
  'a price as it was': [{}, ['LEVEL_1'], undefined],
  'less than nothing': [{ regularPrice: -1 }, ['LEVEL_1'], '价格不能小于0'],
  'above what the record allows': [
    { regularPrice: 12, itemMaxPrice: 10 },
    ['LEVEL_1'],
    '售价不可以超过商品档案最高售价10',
  ],
  'below what the record allows': [
    { regularPrice: 4, itemMinPrice: 5 },
    ['LEVEL_1'],
    '售价不可以低于商品档案最低售价5',
  ],
  'a wider limit at several shops': [
    { maxPrice: 15, itemMaxPrice: 10 },
    ['LEVEL_1', 'MAX'],
    '最高售价不可以超过商品档案最高售价10',
  ],
  'a wider limit at head office': [{ maxPrice: 15, itemMaxPrice: 10 }, ['LEVEL_1', 'MAX'], undefined, true],
  'a lower limit at several shops': [
    { minPrice: 2, itemMinPrice: 5 },
    ['LEVEL_1', 'MIN'],
    '最低售价不能小于商品档案最低售价5',
  ],
  'a price that was always 0': [
    { level3Price: 0, oriLevel3Price: 0, itemMinPrice: 5 },
    ['LEVEL_1', 'LEVEL_3'],
    undefined,
  ],
  'a price that became 0': [
    { level3Price: 0, oriLevel3Price: 4, itemMinPrice: 5 },
    ['LEVEL_1', 'LEVEL_3'],
    '售价不可以低于商品档案最低售价5',
  ],
  'a price that stays, whatever the record allows': [{ level3Price: 4, itemMinPrice: 5 }, ['LEVEL_1'], undefined],
  'a price that stays, above a new limit': [{ maxPrice: 6 }, ['MAX'], '售价不可以超过最高售价6'],
  'a price that stays, below a new limit': [{ minPrice: 9 }, ['MIN'], '售价不可以低于最低售价9'],
  'a limit that nobody has chosen': [{ maxPrice: 6, minPrice: 9 }, ['LEVEL_1'], undefined],
};

test.each(Object.entries(CASES))('%s', (_, [prices, level, problem, isForHeadOffice = false]) => {
  expect(priceProblem(line(prices), { level, isForHeadOffice })).toBe(problem);
});

test('a grade has the bounds of its product at its own rate, unless it has some itself', () => {
  const goods = { itemNum: 1, itemName: '苹果', itemCode: '1', itemUnit: '个', itemMinPrice: 2, itemMaxPrice: 10 };
  const grade = { itemGradeNum: 3, itemGradeName: '特级', itemGradeCode: '13', itemGradeRegularPrice: 9 };
  const bounds = { itemGradeRate: 2, itemGradeMaxPrice: 15 };
  expect(createTillPriceLine({ goods, grade: { ...grade, ...bounds } })).toMatchObject({
    itemGradeNum: 3,
    itemName: '特级',
    regularPrice: 9,
    oriRegularPrice: 9,
    itemMinPrice: 4,
    itemMaxPrice: 15,
  });
});

test('prices of today count from now on, those of another day from its beginning', () => {
  const now = dayjs('2026-12-24 10:11:12');
  expect([startOn('2026-12-24', now), startOn('2026-12-25', now)]).toEqual([
    '2026-12-24 10:11:12',
    '2026-12-25 00:00:00',
  ]);
});
