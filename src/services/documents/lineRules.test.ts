import { fixedRateRules, ownRateRules, startLine } from '#/services/documents/lineRules';
import type { LotRecord, OrderLine } from '#/services/goods/records';

/** Two boxes of twelve at 3 a piece. */
const line: OrderLine = {
  itemNum: 1,
  itemCode: '001',
  itemName: '苹果',
  itemUnit: '个',
  itemUseUnit: '箱',
  itemUseRate: 12,
  itemUseQty: 2,
  itemQty: 24,
  itemPrice: 3,
  itemUsePrice: 36,
};
const fivePieces: Partial<OrderLine> = { itemUseQty: 0.417, itemQty: 5 };
const inBaseUnit: Partial<OrderLine> = { itemUseUnit: '个', itemUseRate: 1, itemUseQty: 24, itemUsePrice: 3 };
const lot: LotRecord = {
  itemNum: 1,
  lotNumber: 'L1',
  lotAmount: 50,
  lotUseUnit: '包',
  lotRate: 2.5,
  lotCostPrice: 4,
  lotTare: 0.3,
};

type Case = [
  title: string,
  start: Partial<OrderLine>,
  edit: (line: OrderLine) => OrderLine,
  follows: Partial<OrderLine>,
];

const expectEdits = (cases: Case[]) =>
  test.each(cases)('%s', (_, start, edit, follows) => {
    const before = Object.freeze({ ...line, ...start });
    expect(edit(before)).toEqual({ ...before, ...follows });
  });

describe('a unit with a fixed rate', () => {
  const rules = fixedRateRules();
  const whole = fixedRateRules({ integerOnly: true });
  const priced = fixedRateRules({ formatOriginUsePrice: Math.round });
  const adjusting = fixedRateRules({ autoAdjustUseUnit: true });
  const settled = fixedRateRules({ isSettled: true });

  expectEdits([
    ['use quantity', {}, (l) => rules.changeUseQty(l, 2.5), { itemUseQty: 2.5, itemQty: 30 }],
    [
      'use quantity to four decimals of the base unit',
      { itemUseRate: 0.33333 },
      (l) => rules.changeUseQty(l, 3),
      { itemUseQty: 3, itemQty: 1 },
    ],
    ['whole use quantity', {}, (l) => whole.changeUseQty(l, 2.5), { itemUseQty: 3, itemQty: 36 }],
    ['whole negative use quantity', {}, (l) => whole.changeUseQty(l, -2.5), { itemUseQty: -3, itemQty: -36 }],
    ['base quantity', {}, (l) => rules.changeQty(l, 25), { itemUseQty: 2.083, itemQty: 25 }],
    [
      'base quantity, precision 0 is 3',
      {},
      (l) => fixedRateRules({ precision: 0 }).changeQty(l, 25),
      { itemUseQty: 2.083, itemQty: 25 },
    ],
    ['base quantity snaps to whole units', {}, (l) => whole.changeQty(l, 25), { itemUseQty: 2, itemQty: 24 }],
    ['money', {}, (l) => rules.changeMoney(l, 60), { itemPrice: 2.5, itemUsePrice: 30 }],
    ['money of part of a box', fivePieces, (l) => rules.changeMoney(l, 20), { itemPrice: 4, itemUsePrice: 48 }],
    ['one box more', fivePieces, (l) => rules.changeUseQty(l, 1.417), { itemUseQty: 1.417, itemQty: 17 }],
    [
      'one box more than a list reads of a longer number',
      { itemUseQty: 0.41666667, itemQty: 5 },
      (l) => rules.changeUseQty(l, 1.417),
      { itemUseQty: 1.417, itemQty: 17 },
    ],
    [
      'what a stock of 46.9985 leaves, and no more',
      { itemUseQty: 4.917, itemQty: 59 },
      (l) => rules.changeUseQty(l, 3.91654167),
      { itemUseQty: 3.91654167, itemQty: 46.9985 },
    ],
    ['0.67 boxes', {}, (l) => rules.changeUseQty(l, 0.67), { itemUseQty: 0.67, itemQty: 8.04 }],
    ['whole boxes instead', fivePieces, (l) => rules.changeUseQty(l, 2), { itemUseQty: 2, itemQty: 24 }],
    ['money of nothing', { itemQty: 0, itemUseQty: 0 }, (l) => rules.changeMoney(l, 60), {}],
    [
      'unit',
      {},
      (l) => rules.changeUnit(l, { label: '板', value: 6 }),
      { itemUseUnit: '板', itemUseRate: 6, itemQty: 12, itemUsePrice: 18 },
    ],
    [
      'a third of a unit is whole pieces, as if the unit had been chosen first',
      { itemUseQty: 0.333, itemQty: 4 },
      (l) => rules.changeUnit(l, { label: '板', value: 24 }),
      { itemUseUnit: '板', itemUseRate: 24, itemQty: 8, itemUsePrice: 72 },
    ],
    [
      'unit with rounded prices',
      { itemPrice: 2.9 },
      (l) => priced.changeUnit(l, { label: '板', value: 6 }),
      { itemUseUnit: '板', itemUseRate: 6, itemQty: 12, itemUsePrice: 17, itemPrice: 2.833333333333333 },
    ],
    [
      'a lot in another unit says as much in its own',
      {},
      (l) => rules.changeLot(l, lot),
      {
        itemLotNumber: 'L1',
        itemUseUnit: '包',
        itemUseRate: 2.5,
        itemUseQty: 9.6,
        itemPrice: 4,
        itemUsePrice: 10,
        itemTare: 0.3,
        itemInventoryQty: 50,
      },
    ],
    [
      'a lot in the same unit says how much each holds',
      {},
      (l) => rules.changeLot(l, { ...lot, lotUseUnit: '箱', lotRate: 10 }),
      {
        itemLotNumber: 'L1',
        itemUseRate: 10,
        itemQty: 20,
        itemPrice: 4,
        itemUsePrice: 40,
        itemTare: 0.3,
        itemInventoryQty: 50,
      },
    ],
    [
      'a lot in the same unit leaves a settled quantity as it is',
      {},
      (l) => settled.changeLot(l, { ...lot, lotUseUnit: '箱', lotRate: 10 }),
      { itemLotNumber: 'L1', itemPrice: 4, itemUsePrice: 48, itemTare: 0.3, itemInventoryQty: 50 },
    ],
    [
      'another unit writes a settled quantity in another way',
      {},
      (l) => settled.changeUnit(l, { label: '板', value: 6 }),
      { itemUseUnit: '板', itemUseRate: 6, itemUseQty: 4, itemUsePrice: 18 },
    ],
    ['lot without stock', {}, (l) => rules.changeLot(l, { ...lot, lotAmount: 0 }), { itemLotNumber: 'L1' }],
    [
      'presents without a unit',
      {},
      (l) => rules.changePresentUseQty(l, 3),
      { itemPresentUnit: '箱', itemPresentUseRate: 12, itemPresentUseQty: 3, itemPresentQty: 36 },
    ],
    [
      'presents in the use unit',
      { itemPresentUnit: '箱', itemPresentUseRate: 10 },
      (l) => rules.changePresentUseQty(l, 3),
      { itemPresentUseRate: 12, itemPresentUseQty: 3, itemPresentQty: 36 },
    ],
    [
      'present unit',
      { itemPresentUseQty: 2 },
      (l) => rules.changePresentUnit(l, { label: '板', value: 6 }),
      { itemPresentUnit: '板', itemPresentUseRate: 6, itemPresentQty: 12 },
    ],
    [
      'a quantity with endless decimals is counted in the base unit',
      { itemQty: 10, itemUseRate: 3 },
      adjusting.adjustUseUnit,
      { itemUseRate: 1, itemUseQty: 10, itemUseUnit: '个', itemUsePrice: 3 },
    ],
    [
      'four decimals are too many',
      { itemQty: 1, itemUseRate: 16 },
      adjusting.adjustUseUnit,
      { itemUseRate: 1, itemUseQty: 1, itemUseUnit: '个', itemUsePrice: 3 },
    ],
    ['three decimals are not', { itemQty: 1, itemUseRate: 8 }, adjusting.adjustUseUnit, {}],
    ['nothing is adjusted unasked', { itemQty: 10, itemUseRate: 3 }, rules.adjustUseUnit, {}],
  ]);

  test('a typed price is no policy any more', () => {
    const policed = {
      ...line,
      policyFid: 'P',
      orderDetailPolicyPrice: 1,
      bookDetailPolicyPrice: 1,
      wholesaleBookDiscountAmount: 1,
    };
    // Some drafts merge the changed line into the old one.
    const kept = (changed: OrderLine) => ({ ...policed, ...changed });
    expect(kept(rules.changeUsePrice(policed, 30))).toEqual({ ...line, itemUsePrice: 30, itemPrice: 2.5 });
    expect(kept(rules.changePrice(policed, 2))).toEqual({ ...line, itemUsePrice: 24, itemPrice: 2 });
  });
});

describe('a line with a rate of its own', () => {
  const rules = ownRateRules();
  const inUseUnit = { itemPresentUnit: '箱', itemPresentUseRate: 12, itemPresentUseQty: 2, itemPresentQty: 24 };

  expectEdits([
    [
      'a new rate keeps the base price',
      {},
      (l) => rules.changeQty(l, 25),
      { itemQty: 25, itemUseRate: 12.5, itemUsePrice: 37.5 },
    ],
    [
      'or the use price',
      {},
      (l) => ownRateRules({ changeQtyFixUsePrice: true }).changeQty(l, 25),
      { itemQty: 25, itemUseRate: 12.5, itemPrice: 2.88 },
    ],
    ['nothing counted, no new rate', { itemUseQty: 0 }, (l) => rules.changeQty(l, 25), { itemQty: 25 }],
    [
      'what was weighed before it was counted keeps its weight',
      { itemUseQty: 0, itemQty: 2.4 },
      (l) => rules.changeUseQty(l, 3),
      { itemUseQty: 3, itemQty: 2.4, itemUseRate: 0.8, itemUsePrice: 2.4 },
    ],
    [
      'in the base unit the use quantity follows',
      inBaseUnit,
      (l) => rules.changeQty(l, 25),
      { itemQty: 25, itemUseQty: 25 },
    ],
    [
      'presents take the new rate',
      inUseUnit,
      (l) => rules.changeQty(l, 25),
      { itemQty: 25, itemUseRate: 12.5, itemUsePrice: 37.5, itemPresentUseRate: 12.5, itemPresentQty: 25 },
    ],
    [
      'presents may have a weight of their own',
      { ...inUseUnit, itemPresentUseRate: 10, itemPresentQty: 20 },
      (l) => rules.changePresentUseQty(l, 3),
      { itemPresentUseQty: 3, itemPresentQty: 30 },
    ],
    [
      'a lot leaves its rate',
      {},
      (l) => rules.changeLot(l, { ...lot, lotTare: undefined }),
      {
        itemLotNumber: 'L1',
        itemUseUnit: '包',
        itemUseRate: 2.5,
        preItemUseRate: 2.5,
        itemUseQty: 9.6,
        itemPrice: 4,
        itemUsePrice: 10,
        itemInventoryQty: 50,
      },
    ],
  ]);
});

test('a line that was stored without a rate counts in base units', () => {
  const unrated = startLine({ ...line, itemUseRate: 0, itemPresentUnit: '箱' });
  expect(unrated).toMatchObject({ itemUseRate: 1, itemPresentUseRate: 1 });
  expect(fixedRateRules().changeQty(unrated, 5)).toMatchObject({ itemUseQty: 5, itemQty: 5 });
  expect(fixedRateRules({ formatOriginUsePrice: Math.round }).changeLot(line, { ...lot, lotRate: 0 })).toMatchObject({
    itemUseRate: 1,
    itemUsePrice: 4,
  });
});

test('an editor starts with presents in normal form', () => {
  expect(startLine(line)).toBe(line);
  expect(startLine({ ...line, itemPresentUnit: '' })).toMatchObject({
    itemPresentUnit: '箱',
    itemPresentUseRate: 12,
    itemPresentQty: 0,
  });
  const presents = { itemPresentUnit: '板', itemPresentUseQty: 2, itemPresentQty: 10 };
  expect(startLine({ ...line, ...presents })).toMatchObject({ ...presents, itemPresentUseRate: 5 });
  expect(startLine({ ...line, ...presents, itemPresentQty: 0 })).toMatchObject({
    itemPresentUseRate: 12,
    itemPresentQty: 0,
  });
});

test('part of a box of free goods means whole pieces, as of paid ones, and the box keeps its rate', () => {
  const rules = fixedRateRules();
  const given = { ...line, ...inBaseUnit, itemPresentUnit: '箱', itemPresentUseRate: 24 };
  const part = rules.changePresentUseQty(given, 0.417);
  expect(part.itemPresentQty).toBe(10);
  // Some documents are stored without the rate.
  for (const itemPresentUseRate of [24, undefined]) {
    const opened = startLine({ ...part, itemPresentUseRate });
    expect(rules.changePresentUseQty(opened, 0.417).itemPresentQty).toBe(10);
    expect(rules.changePresentUseQty(opened, 1).itemPresentQty).toBe(24);
  }
});
