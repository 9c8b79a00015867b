import { keyWithUnit } from '#/services/documents/lineKey';
import { bookedMoney } from '#/services/documents/lineMoney';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import { rateOf } from '#/services/goods/units';
import { difference, product, quotient, round } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { getSession } from '#/services/session/session';
import { arrivingGoods, leftOf, presentsIn } from '#/trade/receiving/arrivingGoods';
import type { TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';
import {
  depositOf,
  packPriceOf,
  piecesToCome,
  type ReceivedLine,
  type ReceivedOrder,
} from '#/trade/transfer/in/receivedLine';

/** Transfers as goods that are received. */
export const arrivingTransfers = arrivingGoods<ReceivedLine>({
  kind: 'transferReceipt',
  tick: 'confirmed',
  expected(line) {
    const { sentRate, itemUseUnit, maxItemUseQty = 0, maxPresentQty } = line;
    return {
      unit: sentRate ? { label: itemUseUnit, value: sentRate } : undefined,
      useQty: maxItemUseQty,
      ...presentsIn(line, maxPresentQty, sentRate),
    };
  },
  pieces: piecesToCome,
});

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

/** Returns the quantity that can still be received of a sent line, in base units. */
export const leftToReceive = ({ itemQty, outOrderDetailInQty }: TransferReceiveLine): number =>
  leftOf(itemQty, outOrderDetailInQty);

/** Returns the presents that can still be received of a line, in base units. */
export const presentsLeftOf = (line: TransferReceiveLine): number =>
  leftOf(getItemPresentInfo(line).itemPresentQty, line.itemInPresentQty);

const isOpen = (line: TransferReceiveLine): boolean => !!(leftToReceive(line) || presentsLeftOf(line));

/**
 * Returns how many use units can still be received. Weighed goods have a rate of their own on each line: their open
 * weight doesn't tell how many pieces are to come, so these can be as many as were sent.
 */
export function piecesToReceive(line: TransferReceiveLine, sent: TransferReceiveLine): number {
  const rate = rateOf(sent);
  return quotient(rate === rateOf(line) ? leftToReceive(sent) : sent.itemQty, rate);
}

/** Returns the deposit for one box: the sent one, unless somebody has typed another. */
export function packPriceNow(line: TransferReceiveLine, sent: TransferReceiveLine): number | undefined {
  const packPrice = packPriceOf(sent);
  // A line that was saved without goods doesn't tell it.
  const isSent = !line.itemUseQty || depositOf({ ...line, packPrice: packPrice ?? 0 }) === (line.otherFee ?? 0);
  return isSent ? packPrice : packPriceOf(line);
}

/** Returns the line with what is left of the sent one, which may be the line itself. */
const withLeft = (line: TransferReceiveLine, sent: TransferReceiveLine): ReceivedLine => ({
  ...line,
  ...getItemPresentInfo(line),
  sentRate: rateOf(sent),
  sentMoney: sent.outOrderDetailInQty || line.itemPrice !== sent.itemPrice ? undefined : bookedMoney(sent),
  packPrice: packPriceNow(line, sent),
  maxItemQty: leftToReceive(sent),
  maxItemUseQty: quotient(leftToReceive(sent), rateOf(sent)),
  maxPresentQty: presentsLeftOf(sent),
  outOrderDetailInQty: 0,
  confirmed: false,
});

/** Returns the line of an order that was received before, to look at. */
const closed = (line: TransferReceiveLine): ReceivedLine => ({
  ...line,
  maxItemQty: line.itemQty,
  maxItemUseQty: line.itemUseQty,
  confirmed: false,
});

const noted = (line: TransferReceiveLine): TransferReceiveLine => ({
  ...line,
  itemTare: line.itemTare || 0,
  itemMemo: line.itemMemo || '',
});

/** Returns the lines of a transfer-out order for a receipt, without the quantities received before. */
export function receiveOut(order: Head, lines: TransferReceiveLine[], { byHand }: ReceivingRules): ReceivedOrder {
  if (order.orderStateType === 3) return { ...order, details: lines.map((line) => closed(noted(line))) };
  const details = lines.filter(isOpen).map((line) => {
    const expected = withLeft(noted(line), line);
    return arrivingTransfers.begin(expected, arrivingTransfers.first(expected, byHand));
  });
  return { ...order, details, beginsEmpty: byHand };
}

/** Returns whether a line was saved with what has come. Orders that nobody has received hold what was sent. */
const wasSaved = ({ itemQty, itemUseStdQty, maxItemQty }: ReceivedLine): boolean =>
  !!itemUseStdQty || (!itemQty && !!maxItemQty);

const QUANTITIES = ['itemUseQty', 'itemQty', 'itemPresentUseQty'] as const;

/**
 * Returns a line that was changed in its pending order. Where receipts can be saved halfway, corrected quantities count
 * as received, so that the receipt goes on with them.
 */
export function withReceived(
  line: ReceivedLine,
  before: ReceivedLine,
  { keepsStaged }: Pick<ReceivingRules, 'keepsStaged'>,
): ReceivedLine {
  const isCorrected = QUANTITIES.some((field) => (line[field] || 0) !== (before[field] || 0));
  return keepsStaged && isCorrected ? { ...line, itemUseStdQty: line.itemUseQty } : line;
}

interface Start extends Pick<ReceivingRules, 'isFixed'> {
  /** The line was saved with what has come so far. */
  wasBegun: boolean;
  beginsEmpty: boolean;
}

/** Returns a line of a pending transfer-in order at the beginning of a receipt. `sent` is what it belongs to. */
function proposed(
  line: ReceivedLine,
  sent: TransferReceiveLine,
  { wasBegun, beginsEmpty, isFixed }: Start,
): ReceivedLine {
  const { begin, first } = arrivingTransfers;
  const limited = { ...line, maxItemUseQty: piecesToReceive(line, sent) };
  if (wasBegun) {
    const hasCome = !!(line.itemUseStdQty || line.itemPresentUseQty);
    if (!hasCome) return begin(line, { ...first(line, true), presentUseQty: 0 });
    return { ...begin(limited, { useQty: line.itemUseStdQty ?? 0 }), isCounted: true, confirmed: true };
  }
  // With `isFixed` the order may hold less than was sent, and the user couldn't correct that.
  if (!beginsEmpty && !isFixed && line.itemQty) return begin(limited, {});
  return begin(line, first(line, beginsEmpty));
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

/** Puts lines of which goods or presents are open first, as pending transfer-in orders belong to them. */
export const openFirst = (sent: readonly TransferReceiveLine[]): TransferReceiveLine[] => [
  ...sent.filter(isOpen),
  ...sent.filter((line) => !isOpen(line)),
];

/**
 * Returns the lines of a transfer-in order for a receipt. A pending order can receive the open quantity of its
 * transfer-out order.
 */
export function receiveIn(
  order: Head,
  lines: TransferReceiveLine[],
  shipped: TransferReceiveLine[],
  { byHand, keepsStaged, isFixed }: ReceivingRules,
): ReceivedOrder {
  const beginsAsSaved = keepsStaged && (byHand || !isFixed);
  const beginsEmpty = byHand || beginsAsSaved;
  const sentWith = sentLines(openFirst(shipped), keyWithUnit);
  if (order.orderStateType !== 1) {
    const details = lines.map((line) => ({ ...closed(noted(line)), outOrderDetailInQty: line.itemQty }));
    return { ...order, details, beginsEmpty };
  }
  const pairs = lines.map((line) => {
    const sent = sentWith(line) ?? { ...line, outOrderDetailInQty: 0 };
    return [withLeft(noted(line), sent), sent] as const;
  });
  // Lines that nobody has received hold what was sent. Then others were only corrected in the order.
  const isBegun =
    pairs.some(([line]) => wasSaved(line)) && !pairs.some(([line]) => line.itemQty && !line.itemUseStdQty);
  const details = pairs.map(([line, sent]) => {
    const wasBegun = beginsAsSaved && (isBegun || !!line.itemUseStdQty);
    return proposed(line, sent, { wasBegun, beginsEmpty, isFixed });
  });
  return { ...order, details, beginsEmpty };
}

/** Whether as many were received as were sent. */
export const isAsSent = ({ itemUseQty, maxItemUseQty = 0 }: ReceivedLine): boolean =>
  round(itemUseQty, 3) === round(maxItemUseQty, 3);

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
