import { countedByTick, NOTHING } from '#/documents/ticks';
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

/** How an account set and a device receive transfers. */
export interface ReceivingRules {
  /** Goods are scanned or weighed one by one, so nothing counts as received at first. */
  byHand: boolean;
  /** A transfer-in order that is only saved keeps what was received so far. */
  keepsStaged: boolean;
  /** What was sent can't be changed on receipt. */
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

/** The line as it begins, in its unit as it was sent. */
const begun = (line: ReceivedLine, change: LineChange): ReceivedLine => ({
  ...changeLine(line, change, { kind: 'transferReceipt', hasOwnRate: false }).line,
  isCounted: false,
});

/** What is to be expected of a line, in its units. */
export const stillToCome = ({ maxItemUseQty = 0, maxPresentQty = 0, itemPresentUseRate }: ReceivedLine) => ({
  useQty: maxItemUseQty,
  presentUseQty: quotient(maxPresentQty, itemPresentUseRate || 1),
});

/** The lines of a transfer-out order as they are received: what has arrived before is left out. */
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
    return begun(expected, byHand ? NOTHING : stillToCome(expected));
  });
  return { ...order, details, beginsEmpty: byHand };
}

/** Whether a pending transfer-in order begins with what was counted and saved of it so far. */
const beginsAsSaved = ({ byHand, keepsStaged, isFixed }: ReceivingRules): boolean =>
  keepsStaged && (byHand || !isFixed);

/** What a line of a pending transfer-in order begins with. `most` is what can still be received of it. */
function proposed(line: ReceivedLine, most: Received, rules: ReceivingRules): ReceivedLine {
  const isSaved = beginsAsSaved(rules);
  if (isSaved && line.itemUseStdQty)
    return { ...begun(line, { useQty: line.itemUseStdQty }), isCounted: true, confirmed: true };
  // A receipt that was saved halfway holds 0 for what was not received then, and less where nobody may change it any more.
  const { itemUseQty: useQty } = line.itemQty && !rules.isFixed ? line : most;
  return { ...begun(line, rules.byHand || isSaved ? NOTHING : { useQty }), confirmed: false };
}

type Received = Pick<TransferReceiveLine, 'itemUseQty' | 'itemQty'>;

/** Finds the line that goods were sent with. Several of the same goods are taken in their order. */
export function sentLines(sent: readonly TransferReceiveLine[], keyOf: (line: TransferReceiveLine) => string) {
  const byKey = groupBy(sent, keyOf);
  return (line: TransferReceiveLine): TransferReceiveLine | undefined => {
    const found = byKey.get(keyOf(line)) ?? [];
    return found.length > 1 ? found.shift() : found[0];
  };
}

/** What can still be received of a line that was sent, in base units. */
export const leftToReceive = ({ itemQty, outOrderDetailInQty }: TransferReceiveLine): number =>
  difference(itemQty, outOrderDetailInQty || 0);

/** The lines with those first of which something is still to come: what isn't audited yet belongs to them. */
export const openFirst = (sent: readonly TransferReceiveLine[]): TransferReceiveLine[] => [
  ...sent.filter(leftToReceive),
  ...sent.filter((line) => !leftToReceive(line)),
];

/** What can still be received of what comes free with a line, in base units. */
export const presentsLeftOf = (line: TransferReceiveLine): number =>
  difference(getItemPresentInfo(line).itemPresentQty, line.itemInPresentQty || 0);

/** The lines of a transfer-in order. A pending one can take what its transfer-out order still holds. */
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
    const sent = sentWith(line);
    const rest = sent ? leftToReceive(sent) : itemQty;
    const most = { itemQty: rest, itemUseQty: quotient(rest, rateOf(line)) };
    return {
      ...proposed(noted, most, rules),
      maxItemQty: most.itemQty,
      maxItemUseQty: most.itemUseQty,
      maxPresentQty: presentsLeftOf(sent ?? line),
      outOrderDetailInQty: 0,
    };
  });
  return { ...order, details, beginsEmpty: rules.byHand || beginsAsSaved(rules) };
}

/** Quantities that were worked out from the base unit may differ behind the decimals that anybody can type. */
const typed = (quantity = 0): number => round(quantity, 3);

/** Less than what was sent, or less than came free with it. Lines of a red order are negative. */
export const isShort = ({ itemUseQty, maxItemUseQty, itemPresentQty, maxPresentQty }: ReceivedLine): boolean =>
  size(typed(itemUseQty)) < size(typed(maxItemUseQty)) || size(itemPresentQty) < size(maxPresentQty);
export const isAsSent = ({ itemUseQty, maxItemUseQty }: ReceivedLine): boolean =>
  typed(itemUseQty) === typed(maxItemUseQty);

/** A line with another quantity, and all that follows from it. */
export const changeTransferReceiptLine = (line: ReceivedLine, useQty: number): Changed<ReceivedLine> =>
  changeLine(line, { useQty }, { kind: 'transferReceipt' });

/** A line that was ticked off, or isn't any more. */
export function tickLine(
  line: ReceivedLine,
  confirmed: boolean,
  { beginsEmpty }: Pick<ReceivedOrder, 'beginsEmpty'>,
): ReceivedLine {
  const expectation = { kind: 'transferReceipt', expected: stillToCome(line) } as const;
  return { ...(beginsEmpty ? countedByTick(line, confirmed, expectation) : line), confirmed };
}

/** Whole packs of the lines, and what is loose, in the units that the goods travel in. */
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
