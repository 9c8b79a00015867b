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

/** A line for the goods, in the unit in which they are bought. */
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

/** A new line as the account set counts it. */
export const newPurchaseReturnLine = (goods: PurchaseGoods): ReturnOrderLine =>
  createReturnLine(goods, getSession().setting.enableAssistUnit);

/** The goods of an application, which counts in base units. */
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

/** The line with free goods. Their base quantity is what editors work their rate out from. */
export const withPresents = (
  line: ReturnOrderLine,
  changes: Partial<Pick<OrderLine, 'itemPresentUseQty' | 'itemPresentUnit' | 'itemPresentUseRate'>> = {},
): ReturnOrderLine => {
  const changed = { ...line, ...changes };
  const itemPresentUnit = changed.itemPresentUnit || line.itemUseUnit;
  const itemPresentUseRate = changed.itemPresentUseRate || rateOf(line);
  const itemPresentUseQty = changed.itemPresentUseQty || 0;
  const itemPresentQty = product(itemPresentUseQty, itemPresentUseRate);
  return { ...changed, itemPresentUnit, itemPresentUseRate, itemPresentUseQty, itemPresentQty };
};

/** A received line as it goes back. Its lot is chosen anew: the goods may be in stock under another one. */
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

/** The return that a receipt becomes: all its lines, none of them ticked. */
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

/** What a line costs. The back office gets exact products; what users see is rounded once. */
export const returnMoney = ({ itemPrice, itemQty }: ReturnOrderLine): number => product(itemPrice || 0, itemQty || 0);

/** What the lines add up to. */
export function returnTotals(lines: readonly ReturnOrderLine[]) {
  const { count, amount } = orderStatistic(lines);
  return { count, amount, money: round(sum(lines.map(returnMoney)), 2) };
}
