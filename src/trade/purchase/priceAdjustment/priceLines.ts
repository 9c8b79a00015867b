import type { GoodsRecord, UnitOption } from '#/services/goods/records';
import { product, quotient } from '#/services/numbers/round';
import type { SupplierAdjustmentLine } from '#/trade/purchase/priceAdjustment/priceAdjust';

/** Returns a new line that keeps the supplier's current price. */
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

/**
 * Updates the old price of a line, as the draft may be days old. A new price that the user hasn't changed follows it.
 */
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

/** Changes the unit of the entered price. The price per base unit stays. */
export const priceLineInUnit = (
  line: SupplierAdjustmentLine,
  { label, value }: UnitOption,
): SupplierAdjustmentLine => ({
  ...line,
  itemUseUnit: label,
  itemUseRate: value,
  adjustmentDetailUsePrice: product(line.adjustmentDetailCostPrice, value),
});
