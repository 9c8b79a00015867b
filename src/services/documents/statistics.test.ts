import { bookedMoney } from '#/services/documents/lineMoney';
import { unbroken } from '#/services/documents/quantityText';
import { countedLines, orderStatistic, shownMoney } from '#/services/documents/statistics';

const none = { count: 0, money: 0, amount: 0, quantity: '0', present: 0, areaSize: 0, weight: 0 };

test('totals add what each line shows', () => {
  expect(orderStatistic([])).toEqual(none);
  const line = {
    itemUsePrice: 0.005,
    itemUseQty: 1,
    itemUseRate: 12,
    itemPresentUseQty: 0.5,
    itemAreaSize: 0.25,
    itemAreaWeight: 1.5,
  };
  expect(orderStatistic([line, line])).toEqual({
    count: 2,
    money: 0.02,
    amount: 2,
    quantity: '2',
    present: 1,
    areaSize: 6,
    weight: 36,
  });
  const crooked = { itemUsePrice: 1, itemUseQty: 1.0004 };
  expect(orderStatistic([crooked, crooked])).toMatchObject({ money: 2, amount: 2.001 });
  const fivePieces = { itemUsePrice: 1000, itemUseQty: 0.208, itemUseRate: 24, itemQty: 5 };
  const uncounted = { itemUsePrice: 3, itemUseQty: null, itemQty: null };
  expect(orderStatistic([fivePieces, uncounted])).toMatchObject({ money: 208.33, amount: 0.208 });
  // The back office has rounded the price of a piece.
  const stored = { itemUsePrice: 71.5, itemUseQty: 100, itemUseRate: 24, itemPrice: 2.9792, itemQty: 2400 };
  expect(orderStatistic([stored, stored]).money).toBe(2 * bookedMoney(stored));
});

test('a field map of the caller’s own replaces the usual one whole', () => {
  const line = { itemPrice: 2, itemQty: 1.6, itemPresentUseQty: 3, itemAreaSize: 1, itemUseRate: 1 };
  const fields = { price: 'itemPrice', quantity: 'itemQty', amountPrecision: 0 };
  expect(orderStatistic([line], fields)).toEqual({
    ...none,
    count: 1,
    money: 3.2,
    amount: 2,
    quantity: unbroken('1.6'),
  });
});

test('a line that only says what comes free counts, one without any quantity does not', () => {
  const lines = [{ itemUseQty: 0, itemPresentUseQty: 2 }, { itemUseQty: 0 }, { itemUseQty: 1 }];
  expect(countedLines(lines)).toEqual([lines[0], lines[2]]);
});

test.each([
  [[], 0],
  [[{ itemUseQty: 3 }], undefined],
  [[{ itemUseQty: 3 }, { itemUseQty: 2, itemUsePrice: 4 }], 8],
  [[{ itemUseQty: 3, itemUsePrice: 0 }], 0],
  [[{ itemUseQty: 3, itemMoney: 7 }], 7],
])('lines without any price have no total: %j', (lines, total) => {
  expect(shownMoney(lines, true)).toBe(total);
  expect(shownMoney(lines, false)).toBe('***');
});
