import { lineUseMoney } from '#/services/documents/lineMoney';
import { sum } from '#/services/numbers/round';
import type { AssembleSplitLine, AssembleSplitOrder } from '#/trade/production/assembly/assembleSplit';
import {
  computeItemCostPrice,
  computeItemPrice,
  computeMainPrice,
  computeQuantities,
  isBalanced,
  partsFollow,
} from '#/trade/production/assembly/kitMoney';

const line = (itemNum: number, itemQty: number, itemSalePrice: number, itemUseRate = 1): AssembleSplitLine =>
  ({
    itemNum,
    itemQty,
    itemUseRate,
    itemUseQty: Number((itemQty / itemUseRate).toFixed(4)),
    itemPrice: 0,
    itemUsePrice: 0,
    itemSalePrice,
  }) as AssembleSplitLine;

const kit = (details: AssembleSplitLine[], assembleSplitPrice = 10, assembleSplitAmount = 1): AssembleSplitOrder =>
  ({ itemNum: 9, assembleSplitAmount, assembleSplitPrice, details }) as AssembleSplitOrder;

test.each<[string, AssembleSplitOrder, number[]]>([
  ['by what they sell for', kit([line(1, 1, 3), line(2, 1, 1)]), [7.5, 2.5]],
  ['the last takes what rounding leaves', kit([1, 2, 3].map((each) => line(each, 3, 1))), [3.33, 3.33, 3.34]],
  [
    'the last that there is any of',
    kit([line(1, 3, 1), line(2, 3, 1), line(3, 3, 1), line(4, 0, 1)]),
    [3.33, 3.33, 3.34, 0],
  ],
  ['all to the last without a sale price', kit([line(1, 1, 0), line(2, 4, 0)]), [0, 10]],
  [
    'counted in a unit that does not go into the quantity',
    kit([line(1, 1, 1, 6), line(2, 1, 1, 7)], 3000),
    [1500, 1500],
  ],
  ['a kit whose average cost ends in half a cent', kit([line(1, 487, 1, 12)], 1894.685), [1894.69]],
])('a split shares the money out: %s', (_, order, expected) => {
  const shared = computeItemPrice(order);
  expect(shared.details.map(lineUseMoney)).toEqual(expected);
  expect(isBalanced(shared)).toBe(true);
});

test('a combined kit costs what its parts cost; without a quantity it keeps its price', () => {
  const parts = [
    { ...line(1, 3, 0), itemUsePrice: 1.115 },
    { ...line(2, 1, 0), itemUsePrice: 2 },
  ];
  const priced = computeMainPrice(kit(parts, 0, 3));
  expect(sum(priced.details.map(lineUseMoney))).toBe(5.35);
  expect(isBalanced(priced)).toBe(true);
  expect(computeMainPrice(kit([], 4)).assembleSplitPrice).toBe(0);
  expect(computeMainPrice(kit(parts, 4, 0)).assembleSplitPrice).toBe(4);
});

test('costs and quantities reach the lines that they are about', () => {
  const order = {
    ...kit([line(1, 1, 0, 6), line(2, 1, 0)], 4, 12),
    posItemKits: [{ kitItemNum: 1, posItemKitAmount: 3 }],
  };
  const costed = computeItemCostPrice(order, [{ itemNum: 1, price: 2 }, { itemNum: 9 }]);
  expect(costed).toMatchObject({
    assembleSplitPrice: 0,
    details: [{ itemPrice: 2, itemUsePrice: 12 }, { itemPrice: 0 }],
  });
  expect(computeQuantities(order).details).toMatchObject([
    { itemQty: 36, itemUseQty: 6 },
    { itemQty: 1, itemUseQty: 1 },
  ]);
});

test('five kits take five times their parts; what somebody has corrected stays', () => {
  const one = {
    ...kit([line(1, 3, 0, 6), line(2, 7, 0), line(3, 1, 0)], 4, 1),
    posItemKits: [
      { kitItemNum: 1, posItemKitAmount: 3 },
      { kitItemNum: 2, posItemKitAmount: 1 },
    ],
  };
  const five = partsFollow({ ...one, assembleSplitAmount: 5 }, one);
  expect(five.details.map(({ itemQty, itemUseQty }) => [itemQty, itemUseQty])).toEqual([
    [15, 2.5],
    [7, 7],
    [1, 1],
  ]);
  // Typing a new number may pass through 0.
  const none = partsFollow({ ...five, assembleSplitAmount: 0 }, five);
  expect(partsFollow({ ...none, assembleSplitAmount: 2 }, none).details[0]).toMatchObject({
    itemQty: 6,
    itemUseQty: 1,
  });
});
