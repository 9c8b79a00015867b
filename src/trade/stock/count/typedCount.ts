import { rateOf } from '#/services/goods/units';
import { quotient } from '#/services/numbers/round';
import { type Counted, inUseUnit, repacked } from '#/trade/stock/count/countedQuantity';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

/** A count that is being typed, in the use unit, in base units, or in both for pieces that are weighed. */
export interface TypedCount {
  /** Undefined while nothing is counted. */
  entry?: Counted;
  /** Whether the weight was there before the pieces. Then it stays, however many of them are typed. */
  isWeighedFirst?: boolean;
  /** Whether the quantity was typed in base units or weighed. The rate of a lot doesn't change it. */
  isSettled?: boolean;
  /** The field that was typed into last, and the count before that. */
  last?: { field: keyof Counted; before: TypedCount };
}

/** Returns the count that begins with the weight on a scanned label, if it holds one. */
export const labelTyped = (entry: Counted | undefined): TypedCount =>
  entry ? { entry, isWeighedFirst: true, isSettled: true } : {};

interface Typing {
  quantity: number | null;
  /** The line with its units and its earlier count. */
  line: StockTakingLine;
  /** Whether the line has pieces with a weight of their own. */
  isWeighed: boolean;
}

/** An emptied field means not counted. */
const NOTHING: TypedCount = {};

function inPieces({ entry, isWeighedFirst, isSettled }: TypedCount, { quantity, line, isWeighed }: Typing): TypedCount {
  const weighed = isWeighed && entry?.itemQty ? entry : undefined;
  if (weighed && isWeighedFirst)
    return { entry: { ...weighed, itemUseQty: quantity ?? 0 }, isWeighedFirst, isSettled: true };
  if (quantity === null) return NOTHING;
  if (!weighed?.itemUseQty) return { entry: inUseUnit(quantity, line) };
  // New pieces weigh what those before did.
  const itemUseRate = quotient(weighed.itemQty, weighed.itemUseQty);
  return { entry: inUseUnit(quantity, { ...line, itemUseRate }), isSettled };
}

function inBaseUnits({ entry, isWeighedFirst }: TypedCount, { quantity, line, isWeighed }: Typing): TypedCount {
  const pieces = (isWeighed && entry?.itemUseQty) || 0;
  // Without a weight, that of typed pieces is calculated again.
  if (pieces && !quantity) return { entry: inUseUnit(pieces, line) };
  if (quantity === null) return NOTHING;
  const itemUseQty = isWeighed ? pieces : quotient(quantity, rateOf(line));
  return { entry: { itemUseQty, itemQty: quantity }, isWeighedFirst: isWeighedFirst || !pieces, isSettled: true };
}

const FIELDS = { itemUseQty: inPieces, itemQty: inBaseUnits };

/**
 * Returns the count after a digit. Each digit changes the count as it was before the first one, so a corrected number
 * leaves no trace.
 */
export function typeCount(now: TypedCount, field: keyof Counted, typing: Typing): TypedCount {
  const before = now.last?.field === field ? now.last.before : now;
  return { ...FIELDS[field](before, typing), last: { field, before } };
}

/** Returns the typed count in the units of the changed line. */
export const repackTyped = (
  { entry, isWeighedFirst, isSettled }: TypedCount,
  from: StockTakingLine,
  to: StockTakingLine,
  isWeighed: boolean,
): TypedCount => ({
  entry: entry && { ...entry, ...repacked(entry, from, to, { isSettled, isWeighed }) },
  isWeighedFirst,
  isSettled,
});
