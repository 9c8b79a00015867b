import Big from 'big.js';
import type { Countable } from '#/documents/ticks';
import { keyWithUnit } from '#/services/documents/lineKey';
import { bookedMoney } from '#/services/documents/lineMoney';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import { inUnit, rateOf } from '#/services/goods/units';
import { product, quotient, sum } from '#/services/numbers/round';
import type { TransferInOrder, TransferReceiveLine } from '#/trade/transfer/in/chainTransferService';

/** A line that is received or reviewed. It may merge lines of several orders. */
export interface ReceivedLine extends TransferReceiveLine, Countable {
  /** The sent quantity, in the use unit. */
  sentUseQty?: number;
  /** The rate of the sent line. Weighed goods that were received in part have a rate of their own. */
  sentRate?: number;
  /** The largest quantity that can still be received, in base and in use units. */
  maxItemQty?: number;
  maxItemUseQty?: number;
  /** The largest quantity of presents that can still be received, in base units. */
  maxPresentQty?: number;
  /** The user has ticked the line as received. */
  confirmed?: boolean;
}

/** Returns whether the line is ticked and holds goods or presents. */
export const isReceived = ({ confirmed, itemQty, itemPresentQty }: ReceivedLine): boolean =>
  !!confirmed && !!(itemQty || itemPresentQty);

/** The receipt state of a document: 1 not received, 2 partly received, 3 fully received. */
export type ReceivedState = 1 | 2 | 3;

/** A transfer-out or a transfer-in order that is received or reviewed. */
export interface ReceivedOrder extends Omit<TransferInOrder, 'details'> {
  details: ReceivedLine[];
  orderStateType?: ReceivedState;
  /** The lines begin without quantities, which come by scan or scale. */
  beginsEmpty?: boolean;
}

/** The part of a merged line that belongs to one order, in base units. */
export interface Contribution {
  orderFid: string;
  /** The line's number within its order. */
  orderDetailNum?: number;
  maxItemQty: number;
  itemUseRate: number;
  itemUseUnit: string;
  maxPresentQty: number;
  itemPresentUnit: string;
  itemPresentUseRate: number;
}

/** The back office sends null for lines that weren't received yet. */
const plus = (...quantities: (number | null | undefined)[]): number => sum(quantities);

const sentRateOf = (line: ReceivedLine): number => line.sentRate ?? rateOf(line);

type Amount = [quantity: number | null | undefined, rate: number];

/** Returns the rate of two quantities together. Pieces that weigh differently keep their number. */
function rateTogether([one, rate]: Amount, [other, otherRate]: Amount): number {
  const sizes = [Math.abs(one ?? 0), Math.abs(other ?? 0)] as const;
  const pieces = plus(quotient(sizes[0], rate), quotient(sizes[1], otherRate));
  return rate === otherRate || !pieces ? rate : quotient(plus(...sizes), pieces);
}

/** Adds the line of another order to the merged line. */
function joined(merged: ReceivedLine, line: ReceivedLine): ReceivedLine {
  const sentRate = rateTogether([merged.maxItemQty, sentRateOf(merged)], [line.maxItemQty, sentRateOf(line)]);
  const itemQty = plus(merged.itemQty, line.itemQty);
  const itemUseRate = itemQty ? rateTogether([merged.itemQty, rateOf(merged)], [line.itemQty, rateOf(line)]) : sentRate;
  const { itemPresentUnit, ...presents } = getItemPresentInfo(merged);
  const itemPresentUseRate = itemPresentUnit === merged.itemUseUnit ? itemUseRate : presents.itemPresentUseRate;
  const maxItemQty = plus(merged.maxItemQty, line.maxItemQty);
  const isCounted = merged.isCounted || line.isCounted;
  // Free goods come with the first scan of the goods that are still to be counted.
  const isToCount = isCounted === false && !itemQty && !!maxItemQty;
  const itemPresentQty = isToCount ? 0 : plus(presents.itemPresentQty, getItemPresentInfo(line).itemPresentQty);
  return {
    ...merged,
    ...(itemUseRate !== rateOf(merged) && { itemUsePrice: product(merged.itemPrice || 0, itemUseRate) }),
    sentRate,
    itemUseRate,
    itemQty,
    itemUseQty: inUnit(itemQty, itemUseRate),
    itemMoney: plus(bookedMoney(merged), bookedMoney(line)),
    isCounted,
    confirmed: merged.confirmed || line.confirmed,
    outOrderDetailInQty: plus(merged.outOrderDetailInQty, line.outOrderDetailInQty),
    maxItemQty,
    maxItemUseQty: inUnit(maxItemQty, sentRate),
    itemPresentUnit,
    itemPresentUseRate,
    itemPresentQty,
    itemPresentUseQty: quotient(itemPresentQty, itemPresentUseRate),
    maxPresentQty: plus(merged.maxPresentQty, mostPresents(line)),
  };
}

/** The largest quantity of presents of one order's line. */
const mostPresents = (line: ReceivedLine): number => line.maxPresentQty ?? getItemPresentInfo(line).itemPresentQty;

/** Merges the lines of several orders by goods, and keeps the part of each order. */
export function mergeForReceiving(orders: ReceivedOrder[]) {
  const merged = new Map<string, ReceivedLine>();
  const itemOrderMap = new Map<string, Contribution[]>();
  for (const { orderFid, details } of orders) {
    for (const line of details) {
      const key = keyWithUnit(line);
      const presents = getItemPresentInfo(line);
      const known = merged.get(key);
      const maxPresentQty = mostPresents(line);
      merged.set(key, known ? joined(known, line) : { ...line, ...presents, maxPresentQty });
      const contribution = {
        orderFid,
        orderDetailNum: line.orderDetailNum,
        maxItemQty: line.maxItemQty ?? 0,
        itemUseRate: sentRateOf(line),
        itemUseUnit: line.itemUseUnit,
        maxPresentQty,
        itemPresentUnit: presents.itemPresentUnit,
        itemPresentUseRate: presents.itemPresentUseRate,
      };
      itemOrderMap.set(key, [...(itemOrderMap.get(key) ?? []), contribution]);
    }
  }
  return { items: [...merged.values()], itemOrderMap };
}

/** Returns the lines of a receipt as they were at its beginning. */
export const linesAsBegun = (orders: ReadonlyMap<string, ReceivedOrder>): Map<string, ReceivedLine> =>
  new Map(mergeForReceiving([...orders.values()]).items.map((line) => [keyWithUnit(line), line]));

/** One order's share of the received quantity. */
interface Share extends Contribution {
  itemQty: number;
  itemUseQty: number;
  itemPresentQty: number;
  itemPresentUseQty: number;
}

/**
 * Divides a received quantity among orders, up to the quantity of each. A red order takes goods back, so its quantity
 * is booked in full, and the other orders share the rest. Where the quantities of the orders cancel each other out, all
 * are booked in full.
 */
function divide(quantity: number, maxima: readonly number[]): Big[] {
  const most = plus(...maxima);
  if (!quantity && most) return maxima.map(() => new Big(0));
  const isAgainst = (maximum: number): boolean => maximum * (quantity || 1) < 0;
  let left = new Big(quantity).minus(plus(...maxima.filter(isAgainst)));
  return maxima.map((maximum) => {
    if (isAgainst(maximum)) return new Big(maximum);
    const part = left.abs().gt(Math.abs(maximum)) ? new Big(maximum) : left;
    left = left.minus(part);
    return part;
  });
}

/**
 * Divides the received quantity of a merged line among its orders, in the order of merging. The last order gets the
 * remaining presents.
 */
export function shareOut(line: ReceivedLine, contributions: Contribution[]): Share[] {
  const { itemPresentQty } = getItemPresentInfo(line);
  const quantities = divide(
    line.itemQty,
    contributions.map(({ maxItemQty }) => maxItemQty),
  );
  const presents = divide(
    itemPresentQty,
    contributions.map(({ maxPresentQty }) => maxPresentQty),
  );
  const remaining = new Big(itemPresentQty).minus(plus(...presents.map(Number)));
  return contributions.flatMap((contribution, i) => {
    const taken = quantities[i]!;
    const given = i === contributions.length - 1 ? presents[i]!.plus(remaining) : presents[i]!;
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

/** Merges the lines of several orders for a review, which counts in use units. */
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
            itemQty: plus(known.itemQty, line.itemQty),
            itemMoney: plus(bookedMoney(known), bookedMoney(line)),
            maxItemUseQty: itemUseQty,
            checkUseQty: plus(known.checkUseQty, line.checkUseQty),
            itemProducingDate: withDate(known.itemProducingDate, line.itemProducingDate),
          }
        : line,
    );
  }
  return [...merged.values()];
}
