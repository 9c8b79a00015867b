import { nextDetailNum } from '#/services/goods/lineNumber';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { product, quotient } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import type { TransferOutLine, UnitType } from '#/trade/transferOut/transferOut';

/** The unit that new lines are counted in, and its rate. */
function countedUnit(goods: GoodsRecord, { enableAssistUnit }: Setting, unitType: UnitType) {
  if (enableAssistUnit && goods.itemAssistUnit) return [goods.itemAssistUnit, goods.itemAssistRate] as const;
  return unitType === 'itemUnit'
    ? ([goods.itemUnit, 1] as const)
    : ([goods.itemTransferUnit, goods.itemTransferRate] as const);
}

export function getOriginUse(goods: GoodsRecord, setting: Setting, unitType: UnitType) {
  const [unit, rate] = countedUnit(goods, setting, unitType);
  const itemUseUnit = unit || goods.itemUnit;
  const itemUseRate = rate || 1;
  const itemUsePrice = roundUsePrice(product(goods.itemBranchTransferPrice ?? 0, itemUseRate), setting);
  return { itemUseUnit, itemUseRate, itemUsePrice, itemPrice: quotient(itemUsePrice, itemUseRate) };
}

export function createOrderItem(goods: GoodsRecord, setting: Setting, unitType: UnitType): TransferOutLine {
  const use = getOriginUse(goods, setting, unitType);
  return {
    orderDetailNum: nextDetailNum(),
    posImageDTOS: goods.posImageDTOS,
    itemAssistUnit: goods.itemAssistUnit,
    itemBarcode: goods.itemBarcode,
    itemBarcodes: goods.itemBarcode,
    itemCode: goods.itemCode,
    itemCostMode: goods.itemCostMode,
    itemName: goods.itemName,
    itemSpec: goods.itemSpec,
    itemNum: goods.itemNum,
    itemGradeNum: goods.itemGradeNum,
    itemRegularPrice: goods.itemRegularPrice,
    itemPinyin: goods.itemPinyin,
    itemUnit: goods.itemUnit,
    ...use,
    ...((goods.itemBranchTransferPrice ?? undefined) === undefined && { awaitsPrice: true }),
    outOrderDetailInQty: 0,
    itemQty: 0,
    itemUseQty: 0,
    itemMemo: '',
    itemLotNumber: '',
    itemPresentUnit: use.itemUseUnit,
    itemPresentUseRate: use.itemUseRate,
    itemPresentUseQty: 0,
    itemPresentQty: 0,
  };
}

/** The line at its rounded price. */
export function formatItemPrice<Line extends OrderLine>(line: Line, setting: Setting): Line {
  const itemUsePrice = roundUsePrice(line.itemUsePrice, setting);
  return { ...line, itemUsePrice, itemPrice: quotient(itemUsePrice, line.itemUseRate) };
}
