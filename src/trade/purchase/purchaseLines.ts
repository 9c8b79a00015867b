import { bookedMoney } from '#/services/documents/lineMoney';
import { getBarcode } from '#/services/goods/barcode';
import type { GoodsRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { type CountedUnit, countedIn, packUnit, unitsOf } from '#/services/goods/units';
import { product, quotient } from '#/services/numbers/round';
import { isSupermarket } from '#/services/session/productLine';
import type { PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';

/** The record of goods in searches of purchasing. */
export interface PurchaseGoods extends GoodsRecord {
  orderBase?: number;
  minimumOrderQuantity?: number;
  /** The purchase price may be above the one agreed with the supplier. */
  enableHighPriceThanSupplierPrice?: boolean;
  /** A fraction, such as 0.13. */
  itemTaxRate?: number;
  /** The quantity in transit. */
  afloatQty?: number;
  newItem?: boolean;
  itemGradeUnit?: string;
  itemGradeRate?: number;
  itemGradeRegularPrice?: number;
}

const KIT = 4;

/** Returns the purchase unit. Supermarkets buy a grade in its own unit. */
function purchaseUnit(goods: PurchaseGoods, useAssistUnit: boolean, isGraded: boolean): CountedUnit {
  if (useAssistUnit && goods.itemAssistUnit) return packUnit(goods, 'Assist');
  return isGraded && goods.itemGradeNum && goods.itemGradeRate
    ? countedIn(goods, goods.itemGradeUnit, goods.itemGradeRate)
    : packUnit(goods, 'Purchase');
}

const agreedPrice = ({ itemType, itemCostPrice, storeItemSupplierCost, itemPurchasePrice }: PurchaseGoods): number =>
  (itemType === KIT ? itemCostPrice : storeItemSupplierCost || itemPurchasePrice) || 0;

/** Returns the purchase unit of the goods and their current price. A lower promotion price replaces the agreed one. */
export function getPurchaseUse(goods: PurchaseGoods, useAssistUnit: boolean, isGraded = isSupermarket()) {
  const unit = purchaseUnit(goods, useAssistUnit, isGraded);
  const { policyPrice, itemTransferPrice, itemBranchTransferPrice } = goods;
  const agreed = agreedPrice(goods);
  const isPromoted = !!policyPrice && policyPrice < agreed;
  const itemPrice = isPromoted ? policyPrice : agreed;
  return {
    ...unit,
    itemPrice,
    itemUsePrice: product(unit.itemUseRate, itemPrice),
    itemMemo: isPromoted ? `采购促销价：${policyPrice}元` : '',
    itemTransferPrice,
    itemBranchTransferPrice,
  };
}

/** Returns the fields that a line copies from its goods. */
export const fromGoods = (goods: PurchaseGoods) => ({
  itemNum: goods.itemNum,
  itemGradeNum: goods.itemGradeNum,
  itemCode: goods.itemCode,
  itemName: goods.itemName,
  itemSpec: goods.itemSpec,
  itemPinyin: goods.itemPinyin,
  itemBarcodes: goods.itemBarcode,
  itemUnit: goods.itemUnit,
  itemAssistUnit: goods.itemAssistUnit,
  itemCostMode: goods.itemCostMode,
});

/** The presents of a new line. */
export const noPresents = ({ itemUseUnit, itemUseRate }: Pick<OrderLine, 'itemUseUnit' | 'itemUseRate'>) => ({
  itemPresentUseQty: 0,
  itemPresentQty: 0,
  itemPresentUnit: itemUseUnit,
  itemPresentUseRate: itemUseRate,
});

/** Returns a new line for the goods. Direct deliveries use the transfer price of the branch. */
export function createPurchaseLine(goods: PurchaseGoods, useAssistUnit: boolean, isDirect = false): PurchaseOrderLine {
  const { itemTransferPrice, itemBranchTransferPrice, ...use } = getPurchaseUse(goods, useAssistUnit);
  return {
    ...fromGoods(goods),
    orderDetailNum: goods.itemNum,
    itemRegularPrice: goods.itemRegularPrice,
    ...use,
    itemUseQty: 0,
    itemQty: 0,
    ...noPresents(use),
    recievedAmount: 0,
    orderBase: goods.orderBase,
    minimumOrderQuantity: goods.minimumOrderQuantity,
    itemTransferPrice: isDirect ? itemBranchTransferPrice : itemTransferPrice,
    itemTaxRate: product(goods.itemTaxRate || 0, 100),
  };
}

/** A line as the back office stores it. */
export interface StoredPurchaseLine extends PurchaseOrderLine {
  purchaseOrderPresentUnit?: string;
  purchaseOrderPresentUseQty?: number;
  purchaseOrderPresentQty?: number;
  itemPurchaseReceivePresentAmount?: number;
}

/** Renames the stored fields of presents. The stored names are removed, as both would be sent otherwise. */
export function readLine({
  purchaseOrderPresentUnit: unit,
  purchaseOrderPresentUseQty: useQty,
  purchaseOrderPresentQty: qty,
  itemPurchaseReceivePresentAmount: received,
  ...line
}: StoredPurchaseLine): PurchaseOrderLine {
  const presentUnit = useQty
    ? { itemPresentUnit: unit, itemPresentUseRate: quotient(qty || 0, useQty) }
    : { itemPresentUnit: line.itemUseUnit, itemPresentUseRate: line.itemUseRate };
  return {
    ...line,
    ...presentUnit,
    itemMoney: bookedMoney(line),
    itemPresentUseQty: useQty || 0,
    itemPresentQty: qty || 0,
    itemPresentAmount: received || 0,
    checkFlag: (line.itemBranchReceivedUseQty ?? 0) > 0,
    itemTaxRate: product(line.itemTaxRate || 0, 100),
  };
}

/** Returns the line for sending. Only a line in its assist unit has an assist quantity. */
export function savedPurchaseLine({ itemAssistQty: _, ...line }: PurchaseOrderLine) {
  const { itemUseUnit, itemAssistUnit, itemUseQty, itemPresentAmount } = line;
  return {
    ...line,
    ...(itemPresentAmount && { itemPurchaseReceivePresentAmount: itemPresentAmount }),
    ...(itemAssistUnit && itemUseUnit === itemAssistUnit && { itemAssistQty: itemUseQty }),
    itemBarcodes: getBarcode(line.itemBarcodes),
    itemTaxRate: quotient(line.itemTaxRate || 0, 100),
  };
}

/** Returns the units for ordering a line. The unit of a grade is only known from the line. */
export function unitsToOrder(goods: PurchaseGoods, line: PurchaseOrderLine, enableAssistUnit: boolean): UnitOption[] {
  const units = unitsOf(goods, { enableAssistUnit, enableItemUnit: true });
  const { itemUseUnit: label, itemUseRate: value } = line;
  return units.some((unit) => unit.label === label) ? units : [{ label, value }, ...units];
}
