import type { GoodsRecord } from '#/services/goods/records';
import {
  createSupplierAdjustmentLine,
  priceLineInUnit,
  withAdjustedPrice,
  withPriceOfToday,
} from '#/trade/purchase/priceAdjustment/priceLines';

const milk = { itemNum: 7, itemName: '纯牛奶', itemCode: '7', itemUnit: '盒' } as GoodsRecord;
const prices = ({
  adjustmentDetailCostPrice: base,
  adjustmentDetailUsePrice: use,
}: ReturnType<typeof withAdjustedPrice>) => [base, use];

test('the price of a base unit stays when the unit changes', () => {
  const line = createSupplierAdjustmentLine({ ...milk, storeItemSupplierCost: 3 });
  expect(prices(line)).toEqual([3, 3]);
  const boxed = withAdjustedPrice(priceLineInUnit(line, { label: '提', value: 6 }), 12);
  expect(prices(boxed)).toEqual([2, 12]);
  expect(prices(priceLineInUnit(boxed, { label: '盒', value: 1 }))).toEqual([2, 2]);
  expect(prices(priceLineInUnit(boxed, { label: '箱', value: 24 }))).toEqual([2, 48]);
  expect(boxed.adjustmentDetailOriCostPrice).toBe(3);
});

test.each([
  ['a price that was given', 2, 4, [2, 4]],
  ['one that nobody has changed', 3, 4, [4, 4]],
  ['one whose goods tell no price', 3, undefined, [3, 3]],
])('%s is saved days later', (_, typed, storeItemSupplierCost, expected) => {
  const line = withAdjustedPrice(createSupplierAdjustmentLine({ ...milk, storeItemSupplierCost: 3 }), typed);
  const { adjustmentDetailUsePrice, adjustmentDetailOriCostPrice } = withPriceOfToday(line, {
    ...milk,
    storeItemSupplierCost,
  });
  expect([adjustmentDetailUsePrice, adjustmentDetailOriCostPrice]).toEqual(expected);
});

test('goods that the supplier has never delivered begin at 0', () => {
  expect(prices(createSupplierAdjustmentLine(milk))).toEqual([0, 0]);
});
