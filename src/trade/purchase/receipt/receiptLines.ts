import { matchingLine } from '#/documents/matchingLine';
import { countedByTick, NOTHING } from '#/documents/ticks';
import { changeLine } from '#/services/documents/changeLine';
import { bookedMoney, lineUseMoney } from '#/services/documents/lineMoney';
import { nextDetailNum } from '#/services/documents/lineNumber';
import { orderStatistic } from '#/services/documents/statistics';
import { generateLotNumber } from '#/services/goods/newLotNumber';
import type { GoodsMatrix, OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { difference, quotient, sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { getSession } from '#/services/session/session';
import type { PurchaseOrder, PurchaseOrderLine } from '#/trade/purchase/order/purchaseOrder';
import { fromGoods, getPurchaseUse, noPresents, type PurchaseGoods } from '#/trade/purchase/purchaseLines';
import type { ReceiveOrder, ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';

/** Goods as receiving looks them up. */
export interface ReceivedGoods extends PurchaseGoods {
  posItemMatrix?: GoodsMatrix & { itemNeedProductDate?: boolean };
  /** The production date of what is in stock. */
  itemProductingDate?: string;
}

/** What a line takes from its source besides the goods. */
type LineUse = Omit<ReturnType<typeof getPurchaseUse>, 'itemTransferPrice' | 'itemBranchTransferPrice'> &
  Partial<Pick<OrderLine, 'itemUseQty' | 'itemQty'>>;

/** A line for the goods. `use` holds its unit, price and quantity where they come from a delivery note. */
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

/** A new line as the account set counts it. */
export const newReceiptLine = (goods: ReceivedGoods, withLot: boolean): ReceiveOrderLine =>
  createReceiptLine(goods, getSession().setting.enableAssistUnit, withLot);

/** What is still to come. More may have come than was ordered: then it is nothing. */
const remainder = (ordered = 0, received = 0): number => Math.max(0, difference(ordered || 0, received || 0));

/** What is still to come of a line in its unit, which may have changed since the line was ordered. */
export const openUseQty = ({ orderDetailPurchaseQty, ...line }: ReceiveOrderLine): number =>
  quotient(orderDetailPurchaseQty || 0, rateOf(line));

/** What is still to come free with a line, in base units where it is no whole number of its own unit. */
function openPresents({ orderDetailPresentQty: open = 0, ...line }: ReceiveOrderLine) {
  const { itemPresentUnit, itemPresentUseRate, itemUnit } = line;
  const isWhole = itemPresentUnit && itemPresentUseRate && Number.isInteger(quotient(open, itemPresentUseRate));
  const presentUnit = isWhole ? { label: itemPresentUnit, value: itemPresentUseRate } : { label: itemUnit, value: 1 };
  return { presentUnit, presentUseQty: quotient(open, presentUnit.value) };
}

const stillToCome = (line: ReceiveOrderLine) => ({ useQty: openUseQty(line), ...openPresents(line) });

/**
 * Makes a line of a receipt. `beginsEmpty` is for users who scan or weigh: others begin with the quantity that is still
 * to come.
 */
function receivedLine(line: PurchaseOrderLine, beginsEmpty: boolean): ReceiveOrderLine {
  const orderDetailPurchaseQty = remainder(line.itemQty, line.recievedAmount);
  const expected: ReceiveOrderLine = {
    ...line,
    orderDetailPurchaseQty,
    orderDetailPresentQty: remainder(line.itemPresentQty, line.itemPresentAmount),
    itemLotNumber: generateLotNumber(line.itemCostMode),
    confirmed: false,
    isCounted: false,
  };
  const begun = beginsEmpty ? NOTHING : stillToCome(expected);
  return changeLine(expected, begun, { kind: 'receipt', hasOwnRate: false }).line;
}

/** A purchase order as the receipt that it becomes, with the lines of which something is still to come. */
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
      .filter(({ orderDetailPurchaseQty, orderDetailPresentQty }) => orderDetailPurchaseQty || orderDetailPresentQty),
  };
}

/**
 * A saved receipt that still waits for its audit, with what is to come of its purchase order today. It was saved with what was
 * to come then, and the rest had come.
 */
export const withOpenQuantities = (lines: ReceiveOrderLine[], ordered: readonly PurchaseOrderLine[]) =>
  lines.map((line): ReceiveOrderLine => {
    const source = matchingLine(ordered, line);
    if (!source) return line;
    const { itemQty, recievedAmount } = source;
    return {
      ...line,
      orderDetailPurchaseQty: remainder(itemQty, recievedAmount),
      recievedAmount: remainder(itemQty, line.orderDetailPurchaseQty),
    };
  });

/** What was to be expected by now: once where several lines belong to one ordered line. Lines that weren't ordered are left out. */
export function stillExpected(lines: readonly ReceiveOrderLine[], ordered: readonly PurchaseOrderLine[]) {
  const expecting = lines.filter(({ orderDetailPurchaseQty }) => orderDetailPurchaseQty !== undefined);
  const bySource = groupBy(expecting, (line) => matchingLine(ordered, line) ?? line);
  return Array.from(bySource, ([source, [line]]) => {
    const { itemNum, orderDetailPurchaseQty: quantity = 0, recievedAmount: before = 0 } = line!;
    if (source === line) return { itemNum, quantity };
    const { itemQty, recievedAmount = 0 } = source;
    return { itemNum, quantity: remainder(itemQty, recievedAmount), booked: difference(recievedAmount, before) };
  });
}

/** A line of a purchase order that was ticked off, or isn't any more. */
export function tickReceiptLine(
  line: ReceiveOrderLine,
  confirmed: boolean,
  { beginsEmpty }: Pick<ReceiveOrder, 'beginsEmpty'>,
): ReceiveOrderLine {
  const expectation = { kind: 'receipt', expected: stillToCome(line) } as const;
  return { ...(beginsEmpty ? countedByTick(line, confirmed, expectation) : line), confirmed };
}

/** What a receipt that is taken up again takes over from its purchase order as it is now. What was counted stays. */
export function expectedNow(held: ReceiveOrder, now: ReceiveOrder): Pick<ReceiveOrder, 'details' | 'beginsEmpty'> {
  // Its editor may have given a line its grade.
  const find = (lines: readonly ReceiveOrderLine[], line: ReceiveOrderLine) =>
    lines.find(({ itemNum, orderDetailNum }) => itemNum === line.itemNum && orderDetailNum === line.orderDetailNum);
  const counted = held.details.filter(({ isCounted }) => isCounted !== false);
  const open = now.details.map((line) => {
    const { orderDetailPurchaseQty, orderDetailPresentQty } = line;
    const count = find(counted, line);
    if (count) return { ...count, orderDetailPurchaseQty, orderDetailPresentQty };
    // A lot may have been typed before anything was counted.
    const { itemLotNumber = line.itemLotNumber, confirmed = false } = find(held.details, line) ?? {};
    return tickReceiptLine({ ...line, itemLotNumber }, confirmed, now);
  });
  const closed = counted.filter((line) => !find(now.details, line));
  const nothing = { orderDetailPurchaseQty: 0, orderDetailPresentQty: 0 };
  return { details: [...open, ...closed.map((line) => ({ ...line, ...nothing }))], beginsEmpty: now.beginsEmpty };
}

export const isReceiptLineConfirmed = ({ confirmed }: ReceiveOrderLine): boolean => !!confirmed;

/** What the lines add up to. */
export function receiptTotals(lines: readonly ReceiveOrderLine[]) {
  const { count, amount, present } = orderStatistic(lines);
  return { count, amount, present, money: sum(lines.map(bookedMoney)) };
}
