import Big from 'big.js';
import { keyWithUnit } from '#/services/documents/lineKey';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import { rateOf } from '#/services/goods/units';
import { quotient, sum } from '#/services/numbers/round';
import type { TransferInOrder, TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';

/** A line of one or several orders that is received or reviewed as one. */
export interface ReceivedLine extends TransferReceiveLine {
  /** The most that can still be received, in base and in use units. */
  maxItemQty?: number;
  maxItemUseQty?: number;
  /** The user has confirmed what was received. */
  confirmed?: boolean;
}

/** Whether a merged line goes out: it is ticked, and something of it has arrived. */
export const isReceived = ({ confirmed, itemQty, itemPresentQty }: ReceivedLine): boolean =>
  !!confirmed && !!(itemQty || itemPresentQty);

/** How far a document was received: 1 not at all, 2 in part, 3 as a whole. */
export type ReceivedState = 1 | 2 | 3;

/** A transfer-out or a transfer-in order that is received or reviewed. */
export interface ReceivedOrder extends Omit<TransferInOrder, 'details'> {
  details: ReceivedLine[];
  orderStateType?: ReceivedState;
}

/** What one order has put into a merged line, in base units. */
export interface Contribution {
  orderFid: string;
  /** Names the line within its order. */
  orderDetailNum?: number;
  maxItemQty: number;
  itemUseRate: number;
  itemUseUnit: string;
  maxPresentQty: number;
  itemPresentUnit: string;
  itemPresentUseRate: number;
}

/** The back office sends null for lines that were not received yet. */
const plus = (...quantities: (number | null | undefined)[]): number => sum(quantities);

/** Adds a line of a further order to the merged one. */
function joined(merged: ReceivedLine, line: ReceivedLine): ReceivedLine {
  const itemUseRate = rateOf(merged);
  const presents = getItemPresentInfo(merged);
  const itemQty = plus(merged.itemQty, line.itemQty);
  const maxItemQty = plus(merged.maxItemQty, line.maxItemQty);
  const itemPresentQty = plus(presents.itemPresentQty, getItemPresentInfo(line).itemPresentQty);
  return {
    ...merged,
    ...presents,
    itemQty,
    itemUseQty: quotient(itemQty, itemUseRate),
    outOrderDetailInQty: plus(merged.outOrderDetailInQty, line.outOrderDetailInQty),
    maxItemQty,
    maxItemUseQty: quotient(maxItemQty, itemUseRate),
    itemPresentQty,
    itemPresentUseQty: quotient(itemPresentQty, presents.itemPresentUseRate),
  };
}

/** The lines of several orders, goods by goods, and what each order has put into them. */
export function mergeForReceiving(orders: ReceivedOrder[]) {
  const merged = new Map<string, ReceivedLine>();
  const itemOrderMap = new Map<string, Contribution[]>();
  for (const { orderFid, details } of orders) {
    for (const line of details) {
      const key = keyWithUnit(line);
      const presents = getItemPresentInfo(line);
      const known = merged.get(key);
      merged.set(key, known ? joined(known, line) : { ...line, ...presents });
      const contribution = {
        orderFid,
        orderDetailNum: line.orderDetailNum,
        maxItemQty: line.maxItemQty ?? 0,
        itemUseRate: rateOf(line),
        itemUseUnit: line.itemUseUnit,
        maxPresentQty: presents.itemPresentQty,
        itemPresentUnit: presents.itemPresentUnit,
        itemPresentUseRate: presents.itemPresentUseRate,
      };
      itemOrderMap.set(key, [...(itemOrderMap.get(key) ?? []), contribution]);
    }
  }
  return { items: [...merged.values()], itemOrderMap };
}

/** What one order receives of a merged line. */
export interface Share extends Contribution {
  itemQty: number;
  itemUseQty: number;
  itemPresentQty: number;
  itemPresentUseQty: number;
}

/** The part of the rest that fits into a share. Lines of a red order are negative, so amounts count without signs. */
const upTo = (maximum: number, rest: Big): Big => (rest.abs().gt(Math.abs(maximum)) ? new Big(maximum) : rest);

/**
 * Gives what was received back to the orders, in the order in which they were merged: each up to what it had asked for,
 * and the last one all presents that remain.
 */
export function shareOut(line: ReceivedLine, contributions: Contribution[]): Share[] {
  let left = new Big(line.itemQty);
  let presents = new Big(getItemPresentInfo(line).itemPresentQty);
  return contributions.flatMap((contribution, i) => {
    const isLast = i === contributions.length - 1;
    const taken = upTo(contribution.maxItemQty, left);
    const given = isLast ? presents : upTo(contribution.maxPresentQty, presents);
    left = left.minus(taken);
    presents = presents.minus(given);
    if (taken.eq(0) && given.eq(0)) return [];
    return {
      ...contribution,
      itemQty: taken.toNumber(),
      itemUseQty: taken.div(contribution.itemUseRate).toNumber(),
      itemPresentQty: given.toNumber(),
      itemPresentUseQty: given.div(contribution.itemPresentUseRate).toNumber(),
    };
  });
}

const withDate = (dates: string | undefined, date: string | undefined): string | undefined => {
  if (!date || !dates) return dates || date;
  return dates.includes(date) ? dates : `${dates},${date}`;
};

/** The lines of several orders for a review, where everybody counts in use units. */
export function mergeForReview(orders: ReceivedOrder[]): ReceivedLine[] {
  const merged = new Map<string, ReceivedLine>();
  for (const line of orders.flatMap(({ details }) => details)) {
    const key = keyWithUnit(line);
    const known = merged.get(key);
    const itemUseQty = plus(known?.itemUseQty, line.itemUseQty);
    merged.set(
      key,
      known
        ? {
            ...known,
            itemUseQty,
            maxItemUseQty: itemUseQty,
            checkUseQty: plus(known.checkUseQty, line.checkUseQty),
            itemProducingDate: withDate(known.itemProducingDate, line.itemProducingDate),
          }
        : line,
    );
  }
  return [...merged.values()];
}
