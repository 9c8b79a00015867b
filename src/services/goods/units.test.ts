import type { LotRecord } from '#/services/goods/records';
import {
  baseQtyOf,
  exactUseQty,
  lineUnit,
  surplusOf,
  unitsOf,
  withExactRate,
  withLotUnit,
} from '#/services/goods/units';

const pieces = {
  itemUnit: '个',
  itemInventoryUnit: '个',
  itemInventoryRate: 1,
  itemTransferUnit: '箱',
  itemTransferRate: 12,
  itemPurchaseUnit: '箱',
  itemPurchaseRate: 10,
};
const inCases = { ...pieces, itemTransferUnit: '个', itemTransferRate: 6 };
const withAssist = { ...pieces, itemAssistUnit: '袋', itemAssistRate: 4 };

const written = (units: { label: string; value: number }[]) => units.map(({ label, value }) => label + value).join();

test.each([
  ['the earlier kind of a name wins', pieces, {}, '个1,箱12'],
  [
    'a pack may have the base unit’s name',
    { ...inCases, itemInventoryUnit: '' },
    { requestOrderNotAllowBasicUnit: true },
    '个6,箱10',
  ],
  ['the assist unit alone', withAssist, { enableAssistUnit: true }, '袋4'],
  ['with the base unit', withAssist, { enableAssistUnit: true, enableItemUnit: true }, '袋4,个1'],
  [
    'unless that is refused',
    withAssist,
    { enableAssistUnit: true, enableItemUnit: true, requestOrderNotAllowBasicUnit: true },
    '袋4',
  ],
  ['goods without an assist unit', pieces, { enableAssistUnit: true }, '个1,箱12'],
])('%s', (_, goods, choice, units) => expect(written(unitsOf(goods, choice))).toBe(units));

test.each([
  ['箱12', pieces, true],
  ['袋4', withAssist, true],
  ['箱12', withAssist, false],
  ['袋1', { ...withAssist, itemAssistRate: 0 }, true],
  ['个1', { ...pieces, itemTransferUnit: '' }, false],
])('a new line of a transfer counts in %s', (unit, goods, enableAssistUnit) => {
  const { itemUseUnit, itemUseRate } = lineUnit(goods, 'Transfer', { enableAssistUnit });
  expect(itemUseUnit + itemUseRate).toBe(unit);
});

test('a lot brings its own rate', () => {
  const lot = (lotUseUnit: string) => ({ lotUseUnit, lotRate: 11 }) as LotRecord;
  expect(written(withLotUnit(unitsOf(pieces), lot('箱')))).toBe('个1,箱11');
  expect(written(withLotUnit(unitsOf(pieces), lot('板')))).toBe('个1,箱12');
  expect(written(withLotUnit(unitsOf(pieces), lot('板'), true))).toBe('个1,箱12,板11');
});

test.each([
  ['5 pieces, written as 0.208 boxes', { itemUseQty: 0.208, itemQty: 5 }, 5, 0.20833333],
  ['two boxes', { itemUseQty: 2, itemQty: 48 }, 48, 2],
  ['two boxes without a base quantity', { itemUseQty: 2, itemQty: null }, 48, 2],
  ['nothing yet', { itemUseQty: null }, 0, 0],
  ['weighed pieces, whose rate was rounded', { itemUseRate: 1.0667, itemUseQty: 20, itemQty: 21.333 }, 21.333, 20],
])('a line holds %s', (_, quantities, inBaseUnit, inUseUnit) => {
  const line = { itemUseRate: 24, ...quantities };
  expect([baseQtyOf(line), exactUseQty(line)]).toEqual([inBaseUnit, inUseUnit]);
});

test.each([
  [20, 21.334, 0],
  [20, 21.336, 0.003],
  [19, 20.267, -1.066],
  [5, 21.334, 0.001],
])('%p pieces of %p kg are %p kg more than 21.333 kg', (itemUseQty, itemQty, surplus) => {
  expect(surplusOf({ itemUseQty, itemQty }, 21.333)).toBe(surplus);
});

test.each([
  ['weighed pieces, whose rate was rounded', 20, 21.333, 1.0667, 1.06665],
  ['pieces of a box', 0.417, 10, 24, 24],
  ['boxes that were weighed apart', 4, 9, 2.5, 2.5],
])('a line that was read holds %s', (_, itemUseQty, itemQty, itemUseRate, exact) => {
  const line = { itemUseQty, itemQty, itemUseRate, itemPrice: 9.37, itemUsePrice: 10 };
  expect(withExactRate(line)).toEqual({ ...line, itemUseRate: exact });
});

test('of goods that are given back, 3 are more than 2, and so is one that comes', () => {
  expect([-1, -2, -3, 1].map((itemQty) => surplusOf({ itemQty }, -2))).toEqual([-1, 0, 1, 3]);
});
