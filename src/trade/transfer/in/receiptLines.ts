import { beforeCount, countedByTick, type Expectation } from '#/documents/ticks';
import { type Changed, changeLine } from '#/services/documents/changeLine';
import { keyWithUnit } from '#/services/documents/lineKey';
import type { LineChange } from '#/services/documents/lineRules';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import { rateOf } from '#/services/goods/units';
import { difference, product, quotient, round } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { getSession } from '#/services/session/session';
import type { TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/mergedLines';

/** Settings of the account set and the device for receiving transfers. */
export interface ReceivingRules {
  /** Goods are scanned or weighed one by one, so lines begin without a quantity. */
  byHand: boolean;
  /** A transfer-in order saved without an audit keeps the received quantities. */
  keepsStaged: boolean;
  /** The sent quantities can't be changed on receipt. */
  isFixed: boolean;
}

export function receivingRules(): ReceivingRules {
  const { preferences, setting } = getSession();
  return {
    byHand: preferences.enableScanMode || preferences.enableScale,
    keepsStaged: setting.centerOutOrderGenerateBranchInOrderState === 1,
    isFixed: setting.inOrderFromOutNotAllowEdit,
  };
}

type Head = Omit<ReceivedOrder, 'details'>;

const size = (quantity: number | null | undefined): number => Math.abs(quantity ?? 0);

/** Returns the line at the beginning of a receipt. */
const begun = (line: ReceivedLine, change: LineChange): ReceivedLine => ({
  ...changeLine(line, change, { kind: 'transferReceipt', hasOwnRate: false }).line,
  isCounted: false,
});

/** Returns the quantities that can still be received, in the units of the line. */
const stillToCome = ({ maxItemUseQty = 0, maxPresentQty = 0, itemPresentUseRate }: ReceivedLine) => ({
  useQty: maxItemUseQty,
  presentUseQty: quotient(maxPresentQty, itemPresentUseRate || 1),
});

export const transferExpectation = (line: ReceivedLine): Expectation => ({
  kind: 'transferReceipt',
  expected: stillToCome(line),
});

/** Returns the lines of a transfer-out order for a receipt, without the quantities received before. */
export function receiveOut(order: Head, lines: TransferReceiveLine[], { byHand }: ReceivingRules): ReceivedOrder {
  if (order.orderStateType === 3) {
    const details = lines.map((line) => ({
      ...line,
      maxItemQty: line.itemQty,
      maxItemUseQty: line.itemUseQty,
      confirmed: false,
      itemMemo: line.itemMemo || '',
    }));
    return { ...order, details };
  }
  const isOpen = (line: TransferReceiveLine) =>
    size(line.itemQty) > size(line.outOrderDetailInQty) || size(line.itemPresentQty) > size(line.itemInPresentQty);
  const details = lines.filter(isOpen).map((line): ReceivedLine => {
    const maxItemQty = leftToReceive(line);
    const expected: ReceivedLine = {
      ...line,
      ...getItemPresentInfo(line),
      maxPresentQty: presentsLeftOf(line),
      maxItemQty,
      maxItemUseQty: quotient(maxItemQty, rateOf(line)),
      itemTare: line.itemTare || 0,
      outOrderDetailInQty: 0,
      confirmed: false,
      itemMemo: line.itemMemo || '',
    };
    return begun(expected, byHand ? beforeCount(stillToCome(expected)) : stillToCome(expected));
  });
  return { ...order, details, beginsEmpty: byHand };
}

/** Returns whether a pending transfer-in order begins with its saved counts. */
const beginsAsSaved = ({ byHand, keepsStaged, isFixed }: ReceivingRules): boolean =>
  keepsStaged && (byHand || !isFixed);

/** Returns a line of a pending transfer-in order at the beginning of a receipt. `sent` is what it belongs to. */
function proposed(line: ReceivedLine, sent: TransferReceiveLine, rules: ReceivingRules): ReceivedLine {
  const isSaved = beginsAsSaved(rules);
  // A partly saved receipt holds 0 for lines that weren't received. With `isFixed` it may also hold less than was sent,
  // and the user couldn't correct that.
  const held = rules.byHand || rules.isFixed || !line.itemQty ? undefined : line.itemUseQty;
  const useQty = isSaved ? line.itemUseStdQty : held;
  const sentRate = rateOf(sent);
  if (useQty) {
    const limited = { ...line, sentRate, maxItemUseQty: piecesToReceive(line, sent) };
    return { ...begun(limited, { useQty }), isCounted: isSaved, confirmed: isSaved };
  }
  const unit = { label: line.itemUseUnit, value: sentRate };
  const expected = stillToCome(line);
  return {
    ...begun(line, { unit, ...(rules.byHand || isSaved ? beforeCount(expected) : expected) }),
    confirmed: false,
  };
}

/**
 * Returns a function that finds the sent line of received goods. Several lines of the same goods are used in their
 * order.
 */
export function sentLines(sent: readonly TransferReceiveLine[], keyOf: (line: TransferReceiveLine) => string) {
  const byKey = groupBy(sent, keyOf);
  return (line: TransferReceiveLine): TransferReceiveLine | undefined => {
    const found = byKey.get(keyOf(line)) ?? [];
    return found.length > 1 ? found.shift() : found[0];
  };
}

/** More may arrive than was sent. Nothing is left then, also of a red order, whose quantities are negative. */
const remainder = (sent: number, arrived: number | undefined): number =>
  size(arrived) < size(sent) ? difference(sent, arrived || 0) : 0;

/** Returns the quantity that can still be received of a sent line, in base units. */
export const leftToReceive = ({ itemQty, outOrderDetailInQty }: TransferReceiveLine): number =>
  remainder(itemQty, outOrderDetailInQty);

/**
 * Returns how many use units can still be received. Weighed goods have a rate of their own on each line: their open
 * weight doesn't tell how many pieces are to come, so these can be as many as were sent.
 */
export function piecesToReceive(line: TransferReceiveLine, sent: TransferReceiveLine): number {
  const rate = rateOf(sent);
  return quotient(rate === rateOf(line) ? leftToReceive(sent) : sent.itemQty, rate);
}

/** Puts lines of which goods or presents are open first, as pending transfer-in orders belong to them. */
export const openFirst = (sent: readonly TransferReceiveLine[]): TransferReceiveLine[] => {
  const isOpen = (line: TransferReceiveLine) => !!(leftToReceive(line) || presentsLeftOf(line));
  return [...sent.filter(isOpen), ...sent.filter((line) => !isOpen(line))];
};

/** Returns the presents that can still be received of a line, in base units. */
export const presentsLeftOf = (line: TransferReceiveLine): number =>
  remainder(getItemPresentInfo(line).itemPresentQty, line.itemInPresentQty);

/**
 * Returns the lines of a transfer-in order for a receipt. A pending order can receive the open quantity of its
 * transfer-out order.
 */
export function receiveIn(
  order: Head,
  lines: TransferReceiveLine[],
  shipped: TransferReceiveLine[],
  rules: ReceivingRules,
): ReceivedOrder {
  const sentWith = sentLines(openFirst(shipped), keyWithUnit);
  const details = lines.map((line): ReceivedLine => {
    const noted = { ...line, itemTare: line.itemTare || 0, itemMemo: line.itemMemo || '' };
    const { itemQty, itemUseQty } = line;
    if (order.orderStateType !== 1) {
      return {
        ...noted,
        maxItemQty: itemQty,
        maxItemUseQty: itemUseQty,
        outOrderDetailInQty: itemQty,
        confirmed: false,
      };
    }
    const sent = sentWith(line) ?? { ...line, outOrderDetailInQty: 0 };
    const maxItemQty = leftToReceive(sent);
    const expected = {
      ...noted,
      ...getItemPresentInfo(line),
      maxItemQty,
      maxItemUseQty: quotient(maxItemQty, rateOf(sent)),
      maxPresentQty: presentsLeftOf(sent),
      outOrderDetailInQty: 0,
    };
    return proposed(expected, sent, rules);
  });
  return { ...order, details, beginsEmpty: rules.byHand || beginsAsSaved(rules) };
}

/** Rounds to the three decimals that users can type. Quantities calculated from the base unit may have more. */
const typed = (quantity = 0): number => round(quantity, 3);

/** Returns whether fewer goods or presents than sent were received. Lines of a red order are negative. */
export const isShort = ({ itemUseQty, maxItemUseQty, itemPresentQty, maxPresentQty }: ReceivedLine): boolean =>
  size(typed(itemUseQty)) < size(typed(maxItemUseQty)) || size(itemPresentQty) < size(maxPresentQty);
export const isAsSent = ({ itemUseQty, maxItemUseQty }: ReceivedLine): boolean =>
  typed(itemUseQty) === typed(maxItemUseQty);

/** Changes the quantity of a line and recalculates the rest. */
export const changeTransferReceiptLine = (line: ReceivedLine, useQty: number): Changed<ReceivedLine> =>
  changeLine(line, { useQty }, { kind: 'transferReceipt' });

/** Ticks or unticks a line. */
export function tickLine(
  line: ReceivedLine,
  confirmed: boolean,
  { beginsEmpty }: Pick<ReceivedOrder, 'beginsEmpty'>,
): ReceivedLine {
  return { ...(beginsEmpty ? countedByTick(line, confirmed, transferExpectation(line)) : line), confirmed };
}

/** Counts the full packs of the lines, and the loose units. */
export function packsOf(lines: readonly ReceivedLine[]): { wholeNumber: number; zeroNumber: number } {
  let wholeNumber = 0;
  let zeroNumber = 0;
  for (const { itemUseQty, itemPurchaseRate, itemTransferRate } of lines) {
    const pack = quotient(itemPurchaseRate || 0, itemTransferRate || 1);
    const whole = itemTransferRate && pack ? Math.trunc(quotient(itemUseQty, pack)) : 0;
    wholeNumber += whole;
    zeroNumber += round(difference(itemUseQty, product(whole, pack)), 0);
  }
  return { wholeNumber, zeroNumber };
}
