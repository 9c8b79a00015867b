import { bookedMoney, lineMoney } from '#/services/documents/lineMoney';
import { nextDetailNum } from '#/services/documents/lineNumber';
import { orderStatistic } from '#/services/documents/statistics';
import type { OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { product, round, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { fromGoods, getPurchaseUse, noPresents, type PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { emptyReturn, type ReturnOrder, type ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';

/** Returns a new line for the goods, in their purchase unit. */
export function createReturnLine(goods: PurchaseGoods, useAssistUnit: boolean): ReturnOrderLine {
  const { itemUseUnit, itemUseRate, itemPrice, itemUsePrice } = getPurchaseUse(goods, useAssistUnit);
  return {
    ...fromGoods(goods),
    orderDetailNum: nextDetailNum(),
    posImageDTOS: goods.posImageDTOS,
    itemCategoryCode: goods.itemCategoryCode,
    itemUseUnit,
    itemUseRate,
    itemPrice,
    itemUsePrice,
    itemUseQty: 0,
    itemQty: 0,
    itemMoney: 0,
    ...noPresents({ itemUseUnit, itemUseRate }),
    itemMemo: '',
    returnOrderDetailInventoryQty: 0,
    itemSalePrice: itemPrice,
    returnOrderDetailStdPrice: itemPrice,
  };
}

/** Returns a new line, in the unit that the account set uses. */
export const newPurchaseReturnLine = (goods: PurchaseGoods): ReturnOrderLine =>
  createReturnLine(goods, getSession().setting.enableAssistUnit);

/** Returns a line for the goods of an application, in base units. */
export function appliedLine(goods: PurchaseGoods, quantity: number): ReturnOrderLine {
  const line = createReturnLine(goods, false);
  return {
    ...line,
    itemUseUnit: goods.itemUnit,
    itemUseRate: 1,
    itemUsePrice: line.itemPrice,
    itemUseQty: quantity,
    itemQty: quantity,
    itemMoney: lineMoney({ itemPrice: line.itemPrice, itemQty: quantity }),
    itemPresentUnit: goods.itemUnit,
    itemPresentUseRate: 1,
  };
}

/** Returns the line with presents. Editors calculate the rate from their base quantity. */
export const withPresents = (
  line: ReturnOrderLine,
  changes: Partial<Pick<OrderLine, 'itemPresentUseQty' | 'itemPresentUnit' | 'itemPresentUseRate'>> = {},
): ReturnOrderLine => {
  const changed = { ...line, ...changes };
  const itemPresentUnit = changed.itemPresentUnit || line.itemUseUnit;
  const itemPresentUseRate = changed.itemPresentUseRate || (itemPresentUnit === line.itemUnit ? 1 : rateOf(line));
  const itemPresentUseQty = changed.itemPresentUseQty || 0;
  const itemPresentQty = product(itemPresentUseQty, itemPresentUseRate);
  return { ...changed, itemPresentUnit, itemPresentUseRate, itemPresentUseQty, itemPresentQty };
};

/**
 * Returns a received line as a line of the return. The user chooses the lot again, as the goods may be in stock under
 * another one.
 */
function returnedLine(line: ReceiveOrderLine, orderDetailNum: number): ReturnOrderLine {
  return withPresents({
    orderDetailNum,
    itemNum: line.itemNum,
    itemGradeNum: line.itemGradeNum,
    itemCode: line.itemCode,
    itemBarcodes: line.itemBarcodes,
    itemPinyin: line.itemPinyin,
    itemCostMode: line.itemCostMode,
    itemName: line.itemName,
    itemSpec: line.itemSpec,
    itemUnit: line.itemUnit,
    itemAssistUnit: line.itemAssistUnit,
    itemUseUnit: line.itemUseUnit,
    itemUseRate: line.itemUseRate,
    itemPrice: line.itemPrice,
    itemUsePrice: line.itemUsePrice || 0,
    itemQty: line.itemQty,
    itemUseQty: line.itemUseQty || 0,
    itemPresentUseQty: line.itemPresentUseQty,
    itemPresentUnit: line.itemPresentUnit,
    itemPresentUseRate: line.itemPresentUseRate,
    itemMemo: '',
    itemMoney: bookedMoney(line),
    returnOrderDetailInventoryQty: 0,
    itemSalePrice: line.itemPrice,
    returnOrderDetailStdPrice: line.itemPrice,
  });
}

/** Returns a receipt as a return, with all lines unticked. */
export const returnOf = (receipt: ReceiveOrder, orderCreator: string): ReturnOrder => ({
  ...emptyReturn,
  orderCreator,
  branchNum: receipt.branchNum ?? 0,
  branchName: receipt.branchName ?? '',
  storehouseNum: receipt.storehouseNum,
  storehouseName: receipt.storehouseName,
  supplierAgreementNo: receipt.supplierAgreementNo,
  supplierNum: receipt.supplierNum,
  supplierName: receipt.supplierName,
  receiveOrderFid: receipt.orderFid,
  details: receipt.details.map(returnedLine),
});

export const isReturnLineConfirmed = ({ confirmed }: ReturnOrderLine): boolean => !!confirmed;

/** Returns the exact money of a line, as the back office expects it. Only shown totals are rounded. */
export const returnMoney = ({ itemPrice, itemQty }: ReturnOrderLine): number => product(itemPrice || 0, itemQty || 0);

/** Returns the totals of the lines. */
export function returnTotals(lines: readonly ReturnOrderLine[]) {
  const { count, amount } = orderStatistic(lines);
  return { count, amount, money: round(sum(lines.map(returnMoney)), 2) };
}
