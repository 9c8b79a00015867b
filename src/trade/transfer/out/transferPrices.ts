import { nextDetailNum } from '#/services/documents/lineNumber';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { lineUnit, rateOf } from '#/services/goods/units';
import { product, quotient } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';
import type { TransferOutLine, UnitType } from '#/trade/transfer/out/transferOut';

export function getTransferUse(goods: GoodsRecord, setting: Setting, unitType: UnitType) {
  const use = lineUnit(goods, unitType === 'itemUnit' ? undefined : 'Transfer', setting);
  const itemUsePrice = roundUsePrice(product(goods.itemBranchTransferPrice ?? 0, use.itemUseRate), setting);
  return { ...use, itemUsePrice, itemPrice: quotient(itemUsePrice, use.itemUseRate) };
}

export function createTransferLine(goods: GoodsRecord, setting: Setting, unitType: UnitType): TransferOutLine {
  const use = getTransferUse(goods, setting, unitType);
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

/** Returns the line with its rounded price. */
export function formatItemPrice<Line extends OrderLine>(line: Line, setting: Setting): Line {
  const itemUsePrice = roundUsePrice(line.itemUsePrice, setting);
  return { ...line, itemUsePrice, itemPrice: quotient(itemUsePrice, rateOf(line)) };
}
