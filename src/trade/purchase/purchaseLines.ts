import { bookedMoney } from '#/services/documents/lineMoney';
import { getBarcode } from '#/services/goods/barcode';
import type { GoodsRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { type CountedUnit, countedIn, packUnit, unitsOf } from '#/services/goods/units';
import { product, quotient } from '#/services/numbers/round';
import { isSupermarket } from '#/services/session/productLine';
import type { PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';

/** Goods as purchasing looks them up. */
export interface PurchaseGoods extends GoodsRecord {
  orderBase?: number;
  minimumOrderQuantity?: number;
  /** May be bought above the price agreed with the supplier. */
  enableHighPriceThanSupplierPrice?: boolean;
  /** A fraction, such as 0.13. */
  itemTaxRate?: number;
  /** On its way. */
  afloatQty?: number;
  newItem?: boolean;
  itemGradeUnit?: string;
  itemGradeRate?: number;
  itemGradeRegularPrice?: number;
}

const KIT = 4;

/** Supermarkets buy a grade in the unit of the grade. */
function purchaseUnit(goods: PurchaseGoods, useAssistUnit: boolean, isGraded: boolean): CountedUnit {
  if (useAssistUnit && goods.itemAssistUnit) return packUnit(goods, 'Assist');
  return isGraded && goods.itemGradeNum && goods.itemGradeRate
    ? countedIn(goods, goods.itemGradeUnit, goods.itemGradeRate)
    : packUnit(goods, 'Purchase');
}

const agreedPrice = ({ itemType, itemCostPrice, storeItemSupplierCost, itemPurchasePrice }: PurchaseGoods): number =>
  (itemType === KIT ? itemCostPrice : storeItemSupplierCost || itemPurchasePrice) || 0;

/** The unit in which goods are bought, and their price today: that of a promotion where it is lower. */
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

/** What a line takes from its goods. */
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

/** Nothing comes free with a new line. */
export const noPresents = ({ itemUseUnit, itemUseRate }: Pick<OrderLine, 'itemUseUnit' | 'itemUseRate'>) => ({
  itemPresentUseQty: 0,
  itemPresentQty: 0,
  itemPresentUnit: itemUseUnit,
  itemPresentUseRate: itemUseRate,
});

/** A line for the goods. Those that the supplier brings to a branch are transferred at the branch's own price. */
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

/** Free goods have other names once they are stored. Only those of the line go on, or both would be sent. */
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

/** Only a line counted in its assist unit has a quantity in it. */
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

/** The units that a line can be ordered in. That of a grade is known by the line alone. */
export function unitsToOrder(goods: PurchaseGoods, line: PurchaseOrderLine, enableAssistUnit: boolean): UnitOption[] {
  const units = unitsOf(goods, { enableAssistUnit, enableItemUnit: true });
  const { itemUseUnit: label, itemUseRate: value } = line;
  return units.some((unit) => unit.label === label) ? units : [{ label, value }, ...units];
}
