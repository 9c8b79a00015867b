import { quantityBounds } from '#/services/documents/quantityBounds';
import { baseQtyWith, isWeight, rateOf } from '#/services/goods/units';
import { difference, product, quotient, round, sum } from '#/services/numbers/round';
import type { BarcodeParams } from '#/services/session/setting';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

/** A counted quantity in the use unit and in base units. */
export interface Counted {
  itemUseQty: number;
  itemQty: number;
}
type Units = Pick<StockTakingLine, 'itemUseUnit' | 'itemUseRate' | 'itemAssistUnit'> &
  Partial<Pick<StockTakingLine, 'itemUseQty' | 'itemQty' | 'itemUnit'>>;

export const countBounds = quantityBounds('count', { orderForbidNegative: true });

/** The back office sends null for a line that isn't counted yet. */
export const isLineCounted = ({ itemUseQty }: Pick<StockTakingLine, 'itemUseQty'>): boolean =>
  typeof itemUseQty === 'number';

/**
 * Returns the line with its quantity as it is shown and added up. Goods may be weighed without counting their pieces:
 * they show the weight, as 0 pieces would look as if there were none.
 */
export const asShown = <Line extends StockTakingLine>(line: Line): Line =>
  line.itemUseQty === 0 && line.itemQty
    ? { ...line, itemUseQty: line.itemQty, itemUseUnit: line.itemUnit, itemUseRate: 1, itemUsePrice: line.itemPrice }
    : line;

/** Returns the difference between count and stock in the use unit: the saved difference plus the changes made since. */
export function countDifference(line: StockTakingLine): number {
  const { itemPhaseQty, itemQty, originalItemQty } = line;
  if (typeof itemPhaseQty !== 'number') return 0;
  return round(sum([itemPhaseQty, quotient(difference(itemQty ?? 0, originalItemQty ?? 0), rateOf(line))]), 4);
}

/** Whether the line is counted in its assist unit, unless that is the base unit. */
export const isAssisted = ({ itemUseUnit, itemAssistUnit, itemUnit }: Units): boolean =>
  !!itemAssistUnit && itemUseUnit === itemAssistUnit && itemUseUnit !== itemUnit;

/**
 * Whether the line is counted in pieces with a weight of their own, so that its rate follows from its two quantities. A
 * box of bottles always holds the same number of them, even as an assist unit.
 */
export const hasOwnWeight = (line: Units): boolean => isAssisted(line) && isWeight(line.itemUnit);

/** Returns both quantities for a count in the use unit. `line` holds the earlier count. */
export const inUseUnit = (itemUseQty: number, line: Units): Counted => ({
  itemUseQty,
  itemQty: baseQtyWith(line, itemUseQty),
});

/** Longer numbers weren't typed: a third of a box follows from its pieces. */
const isTyped = (itemUseQty: number): boolean => round(itemUseQty, 3) === itemUseQty;

interface Repacking {
  /** The quantity was weighed or typed in base units, so it stays, whatever a box holds. */
  isSettled?: boolean;
  /** Weighed pieces keep their number, too. */
  isWeighed?: boolean;
}

/**
 * Returns the count after a change of units. With the same unit and a new rate, such as that of a lot, two boxes stay
 * two boxes unless they are settled. With another unit the quantity in base units stays.
 */
export function repacked(
  counted: Partial<Counted>,
  from: Units,
  to: Units,
  { isSettled, isWeighed }: Repacking = {},
): Partial<Counted> {
  const { itemUseQty } = counted;
  if (typeof itemUseQty !== 'number') return {};
  const isSameUnit = from.itemUseUnit === to.itemUseUnit;
  if (isSameUnit && !isSettled && isTyped(itemUseQty)) return inUseUnit(itemUseQty, to);
  const { itemQty = inUseUnit(itemUseQty, from).itemQty } = counted;
  return { itemUseQty: isSameUnit && isWeighed ? itemUseQty : quotient(itemQty, rateOf(to)), itemQty };
}

/** Returns the earlier count of a line and another one together. */
function together(line: StockTakingLine, { itemUseQty, itemQty }: Counted): Counted {
  // The back office may send a line without its quantity in base units.
  const before = line.itemQty ?? inUseUnit(line.itemUseQty ?? 0, line).itemQty;
  const total = sum([line.itemUseQty, itemUseQty]);
  // Three thirds of a box are one box.
  const near = round(total, 8);
  return { itemUseQty: isTyped(near) ? near : total, itemQty: sum([before, itemQty]) };
}

/**
 * Returns what one more of the use unit holds. The rate of weighed pieces has four decimals, so by it the last piece
 * would leave a trace of its weight. Part of a box tells less than the rate, as its number is rounded.
 */
function oneOf(line: StockTakingLine): number {
  const { itemQty, itemUseQty } = line;
  const rate = rateOf(line);
  if (!itemQty || !itemUseQty || !Number.isInteger(itemUseQty)) return rate;
  const each = quotient(itemQty, itemUseQty);
  return Math.abs(difference(each, rate)) < 0.001 * rate ? each : rate;
}

/** Returns the line with more of its use unit, as steps and scans count them. A number below 0 takes some away. */
export function withMore<Line extends StockTakingLine>(line: Line, more = 1): Line {
  const counted = together(line, { itemUseQty: more, itemQty: round(product(more, oneOf(line)), 4) });
  // The last part of a box is taken whole: 0.667 of 12 are 8 pieces, and not 8.004.
  const isEmptied = !counted.itemUseQty && !Number.isInteger(more);
  return { ...line, ...counted, ...(isEmptied && { itemQty: 0 }) };
}

/** Returns the line with a new count, which is added to the earlier one if `adds` is set. */
export function withCount<Line extends StockTakingLine>(
  line: Line,
  counted: Counted,
  { adds = false, ratesFollow = hasOwnWeight(line) } = {},
): Line {
  const { itemUseQty, itemQty } = adds ? together(line, counted) : counted;
  const itemUseRate = ratesFollow && itemUseQty > 0 && itemQty > 0 ? quotient(itemQty, itemUseQty) : line.itemUseRate;
  return { ...line, itemUseQty, itemQty, itemUseRate };
}

/**
 * Returns a line in other units or in another lot, with the count that it had before. Pieces with a weight of their own
 * keep it, whatever a piece of the lot usually weighs.
 */
export function recounted(before: StockTakingLine, line: StockTakingLine, isWeighed: boolean): StockTakingLine {
  const counted = repacked(before, before, line, { isSettled: isWeighed, isWeighed });
  return isLineCounted(counted) ? withCount(line, counted as Counted, { ratesFollow: isWeighed }) : line;
}

/** The number of leading characters in a scale label that identify the goods. */
const GOODS = 7;

/**
 * Returns the amount of money or the weight in base units from a scale label, or undefined if the label holds neither.
 */
export function readLabel(code: string, params: BarcodeParams): { money: number } | { weight: number } | undefined {
  const { chooseBarType, lengthOfMoney = 0, precisionOfMoney = 0, lengthOfWeight = 0, precisionOfWeight = 0 } = params;
  const fields = { 1: lengthOfMoney, 2: lengthOfWeight, 3: lengthOfMoney + lengthOfWeight }[chooseBarType ?? 0];
  // The last character is a check digit.
  if (!fields || code.length !== GOODS + fields + 1) return undefined;
  const read = (from: number, digits: number, decimals: number) =>
    quotient(Number(code.slice(from, from + digits)) || 0, 10 ** decimals);
  if (chooseBarType === 1) return { money: read(GOODS, lengthOfMoney, precisionOfMoney) };
  const behind = chooseBarType === 3 ? lengthOfMoney : 0;
  return { weight: read(GOODS + behind, lengthOfWeight, precisionOfWeight) };
}
