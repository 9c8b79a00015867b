import { by } from '#/documents/draftLines';
import { matchingLine } from '#/documents/matchingLine';
import { lineUseMoney } from '#/services/documents/lineMoney';
import { nextDetailNum } from '#/services/documents/lineNumber';
import { halfCounted } from '#/services/documents/quantityBounds';
import { orderStatistic } from '#/services/documents/statistics';
import { generateLotNumber } from '#/services/goods/newLotNumber';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import type { GoodsMatrix, OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { difference, quotient } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { getSession } from '#/services/session/session';
import type { PurchaseOrder, PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import { fromGoods, getPurchaseUse, noPresents, type PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';
import { arrivingGoods, leftOf } from '#/trade/receiving/arrivingGoods';

/** The record of goods in searches for receipts. */
export interface ReceivedGoods extends PurchaseGoods {
  posItemMatrix?: GoodsMatrix & { itemNeedProductDate?: boolean };
  /** The production date of the goods in stock. */
  itemProductingDate?: string;
}

/** The unit, price and quantity of a new line. */
type LineUse = Omit<ReturnType<typeof getPurchaseUse>, 'itemTransferPrice' | 'itemBranchTransferPrice'> &
  Partial<Pick<OrderLine, 'itemUseQty' | 'itemQty'>>;

/** Returns a new line for the goods. `use` holds the unit, price and quantity of a delivery note. */
export function createReceiptLine(
  goods: ReceivedGoods,
  useAssistUnit: boolean,
  withLot = false,
  use: LineUse = getPurchaseUse(goods, useAssistUnit),
): ReceiveOrderLine {
  const { itemUseUnit, itemUseRate, itemPrice, itemUsePrice, itemMemo, itemUseQty = 0, itemQty = 0 } = use;
  return {
    ...fromGoods(goods),
    orderDetailNum: nextDetailNum(),
    posImageDTOS: goods.posImageDTOS,
    itemCategoryCode: goods.itemCategoryCode,
    itemLotNumber: withLot ? generateLotNumber(goods.itemCostMode) : '',
    itemMemo,
    itemUseUnit,
    itemUseRate,
    itemPrice,
    itemUsePrice,
    itemSalePrice: itemPrice,
    itemUseQty,
    itemQty,
    itemMoney: lineUseMoney({ itemUseQty, itemUsePrice }),
    ...noPresents(use),
    confirmed: true,
    itemNeedProductDate: goods.posItemMatrix?.itemNeedProductDate,
  };
}

/** Returns a new line, in the unit that the account set uses. */
export const newReceiptLine = (goods: ReceivedGoods, withLot: boolean): ReceiveOrderLine =>
  createReceiptLine(goods, getSession().setting.enableAssistUnit, withLot);

/** Returns the open quantity in the current unit of the line, which may differ from the ordered one. */
export const openUseQty = ({ orderDetailPurchaseQty, ...line }: ReceiveOrderLine): number =>
  quotient(orderDetailPurchaseQty || 0, rateOf(line));

/** Returns the open presents, in base units if they aren't a whole number of their own unit. */
function openPresents({ orderDetailPresentQty: open = 0, ...line }: ReceiveOrderLine) {
  const { itemPresentUnit: label, itemPresentUseRate: value } = getItemPresentInfo(line);
  const presentUseQty = quotient(open, value);
  return Number.isInteger(presentUseQty)
    ? { presentUnit: { label, value }, presentUseQty }
    : { presentUnit: { label: line.itemUnit, value: 1 }, presentUseQty: open };
}

/** Goods of a purchase order as goods that are received. */
export const arrivingPurchases = arrivingGoods<ReceiveOrderLine>({
  kind: 'receipt',
  tick: 'confirmed',
  expected: (line) => ({ useQty: openUseQty(line), ...openPresents(line) }),
});

/**
 * Returns a line of a receipt. It begins with the open quantity, or with `beginsEmpty` without one, for users who scan
 * or weigh.
 */
function receivedLine(line: PurchaseOrderLine, beginsEmpty: boolean): ReceiveOrderLine {
  const expected: ReceiveOrderLine = {
    ...line,
    orderDetailPurchaseQty: leftOf(line.itemQty, line.recievedAmount),
    orderDetailPresentQty: leftOf(line.itemPresentQty, line.itemPresentAmount),
    itemLotNumber: generateLotNumber(line.itemCostMode),
    confirmed: false,
  };
  return arrivingPurchases.begin(expected, arrivingPurchases.first(expected, beginsEmpty));
}

/** Returns a purchase order as a receipt, with the lines that aren't fully received. */
export function receiptOf(order: PurchaseOrder, userName: string, beginsEmpty: boolean): ReceiveOrder {
  return {
    orderFid: '',
    orderState: 1,
    orderCreator: userName,
    fromCenter: order.branchNum !== order.storehouseBranchNum,
    branchNum: order.storehouseBranchNum,
    branchName: order.storehouseBranchName,
    storehouseNum: order.storehouseNum,
    storehouseName: order.storehouseName,
    supplierNum: order.supplierNum,
    supplierName: order.supplierName,
    supplierAgreementNo: order.supplierAgreementNo,
    orderMemo: order.orderMemo ?? '',
    orderedMemo: order.orderMemo ?? '',
    purchaseOrderFid: order.orderFid,
    purchaseOrderDeadline: order.purchaseOrderDeadline,
    operator: order.operator,
    images: [],
    beginsEmpty,
    details: order.details
      .map((line) => receivedLine(line, beginsEmpty))
      .filter(
        ({ orderDetailPurchaseQty = 0, orderDetailPresentQty }) => orderDetailPurchaseQty > 0 || orderDetailPresentQty,
      ),
  };
}

/**
 * Returns the lines of a saved pending receipt with the quantities that are open in the purchase order today. The saved
 * open quantity tells how much had been received before.
 */
export const withOpenQuantities = (lines: ReceiveOrderLine[], ordered: readonly PurchaseOrderLine[]) =>
  lines.map((line): ReceiveOrderLine => {
    const source = matchingLine(ordered, line);
    if (!source) return line;
    const { itemQty, recievedAmount } = source;
    return {
      ...line,
      orderDetailPurchaseQty: leftOf(itemQty, recievedAmount),
      recievedAmount: leftOf(itemQty, line.orderDetailPurchaseQty),
    };
  });

/**
 * Returns the quantities to expect, once for each ordered line, even when several lines of the receipt belong to it.
 * Lines without an order are left out.
 */
export function stillExpected(lines: readonly ReceiveOrderLine[], ordered: readonly PurchaseOrderLine[]) {
  const expecting = lines.filter(({ orderDetailPurchaseQty }) => orderDetailPurchaseQty !== undefined);
  const bySource = groupBy(expecting, (line) => matchingLine(ordered, line) ?? line);
  return Array.from(bySource, ([source, [line]]) => {
    const { itemNum, orderDetailPurchaseQty: quantity = 0, recievedAmount: before = 0 } = line!;
    if (source === line) return { itemNum, quantity };
    const { itemQty, recievedAmount = 0 } = source;
    return { itemNum, quantity: leftOf(itemQty, recievedAmount), booked: difference(recievedAmount, before) };
  });
}

/** Returns the lines of a continued receipt with the current open quantities of its purchase order. Counts stay. */
export function expectedNow(held: ReceiveOrder, now: ReceiveOrder): Pick<ReceiveOrder, 'details' | 'beginsEmpty'> {
  // The code tells grades apart. Their number isn't compared, as the editor may have added it to the line.
  const isSame = by<ReceiveOrderLine>('itemNum', 'itemCode', 'orderDetailNum');
  const find = (lines: readonly ReceiveOrderLine[], line: ReceiveOrderLine) =>
    lines.find((other) => isSame(other, line));
  const counted = held.details.filter(({ isCounted }) => isCounted !== false);
  const open = now.details.map((line) => {
    const { orderDetailPurchaseQty, orderDetailPresentQty } = line;
    const count = find(counted, line);
    if (count) return { ...count, orderDetailPurchaseQty, orderDetailPresentQty };
    // The user may have typed a lot number before counting.
    const { itemLotNumber = line.itemLotNumber, confirmed = false } = find(held.details, line) ?? {};
    return arrivingPurchases.tick({ ...line, itemLotNumber }, confirmed, now.beginsEmpty);
  });
  const closed = counted.filter((line) => !find(now.details, line));
  const nothing = { orderDetailPurchaseQty: 0, orderDetailPresentQty: 0 };
  return { details: [...open, ...closed.map((line) => ({ ...line, ...nothing }))], beginsEmpty: now.beginsEmpty };
}

/** Whether anything is ordered or has come on the line. */
export const hasQuantity = (line: OrderLine): boolean =>
  !halfCounted(line, 'receipt') && !!(line.itemUseQty || line.itemPresentUseQty);

export const isReceiptLineConfirmed = ({ confirmed }: ReceiveOrderLine): boolean => !!confirmed;

/** Returns the totals of the lines. */
export function receiptTotals(lines: readonly ReceiveOrderLine[]) {
  const { count, amount, present, money } = orderStatistic(lines);
  return { count, amount, present, money };
}
