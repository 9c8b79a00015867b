import type { GoodsRecord, UnitOption } from '#/services/goods/records';
import { product, quotient } from '#/services/numbers/round';
import type { SupplierAdjustmentLine } from '#/trade/purchase/priceAdjustment/priceAdjust';

/** A line that leaves the goods at the supplier's present price. */
export function createSupplierAdjustmentLine(goods: GoodsRecord): SupplierAdjustmentLine {
  const price = goods.storeItemSupplierCost || 0;
  return {
    orderDetailNum: goods.itemNum,
    itemNum: goods.itemNum,
    itemName: goods.itemName,
    itemCode: goods.itemCode,
    itemSpec: goods.itemSpec,
    itemBarcode: goods.itemBarcode,
    itemUnit: goods.itemUnit,
    itemUseUnit: goods.itemUnit,
    itemUseRate: 1,
    adjustmentDetailOriCostPrice: price,
    adjustmentDetailCostPrice: price,
    adjustmentDetailUsePrice: price,
    defaultSupplierSelectCase: false,
    adjustmentDetailMemo: '',
  };
}

/** The line with what its goods cost today. A price that nobody has changed stays that one: the draft may be days old. */
export function withPriceOfToday(line: SupplierAdjustmentLine, goods: GoodsRecord | undefined): SupplierAdjustmentLine {
  const price = goods?.storeItemSupplierCost;
  if (price === undefined) return line;
  const isUntouched = line.adjustmentDetailCostPrice === line.adjustmentDetailOriCostPrice;
  const now = { ...line, adjustmentDetailOriCostPrice: price };
  return isUntouched ? withAdjustedPrice(now, product(price, line.itemUseRate || 1)) : now;
}

export const withAdjustedPrice = (line: SupplierAdjustmentLine, price: number): SupplierAdjustmentLine => ({
  ...line,
  adjustmentDetailUsePrice: price,
  adjustmentDetailCostPrice: quotient(price, line.itemUseRate || 1),
});

/** The price of a base unit stays, that of the use unit follows the unit. */
export const priceLineInUnit = (
  line: SupplierAdjustmentLine,
  { label, value }: UnitOption,
): SupplierAdjustmentLine => ({
  ...line,
  itemUseUnit: label,
  itemUseRate: value,
  adjustmentDetailUsePrice: product(line.adjustmentDetailCostPrice, value),
});
