import { quantityBounds } from '#/services/documents/quantityBounds';
import { baseQtyWith, rateOf } from '#/services/goods/units';
import { difference, quotient, round, sum } from '#/services/numbers/round';
import type { BarcodeParams } from '#/services/session/setting';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

/** A counted quantity in the use unit and in base units. */
export interface Counted {
  itemUseQty: number;
  itemQty: number;
}
type Units = Pick<StockTakingLine, 'itemUseUnit' | 'itemUseRate' | 'itemAssistUnit'> &
  Partial<Pick<StockTakingLine, 'itemUseQty' | 'itemQty'>>;

export const countBounds = quantityBounds('count', { orderForbidNegative: true });

/** The back office sends null for a line that isn't counted yet. */
export const isLineCounted = ({ itemUseQty }: Pick<StockTakingLine, 'itemUseQty'>): boolean =>
  typeof itemUseQty === 'number';

/** Returns the difference between count and stock in the use unit: the saved difference plus the changes made since. */
export function countDifference(line: StockTakingLine): number {
  const { itemPhaseQty, itemQty, originalItemQty } = line;
  if (typeof itemPhaseQty !== 'number') return 0;
  return round(sum([itemPhaseQty, quotient(difference(itemQty ?? 0, originalItemQty ?? 0), rateOf(line))]), 4);
}

/** Whether the line is counted in its assist unit. Such a line has no fixed rate, but that of its two quantities. */
export const isAssisted = ({ itemUseUnit, itemAssistUnit }: Units): boolean =>
  !!itemAssistUnit && itemUseUnit === itemAssistUnit;

/** Returns both quantities for a count in the use unit. `line` holds the earlier count. */
export const inUseUnit = (itemUseQty: number, line: Units): Counted => ({
  itemUseQty,
  itemQty: baseQtyWith(line, itemUseQty),
});

/**
 * Returns both quantities for a count in base units. With `keepsUseQty` the quantity in the use unit doesn't change.
 */
export const inBaseUnit = (itemQty: number, line: Units, { itemUseQty }: Counted, keepsUseQty: boolean): Counted => ({
  itemUseQty: keepsUseQty ? itemUseQty : quotient(itemQty, rateOf(line)),
  itemQty,
});

/**
 * Returns the count after a change of units. With the same unit and a new rate, such as that of a lot, two boxes stay
 * two boxes. With another unit the quantity in base units stays.
 */
export function repacked(counted: Partial<Counted>, from: Units, to: Units): Partial<Counted> {
  const { itemUseQty } = counted;
  if (typeof itemUseQty !== 'number') return {};
  if (from.itemUseUnit === to.itemUseUnit) return inUseUnit(itemUseQty, to);
  const { itemQty = inUseUnit(itemUseQty, from).itemQty } = counted;
  return { itemUseQty: quotient(itemQty, rateOf(to)), itemQty };
}

/** Returns the line with a new count, which is added to the earlier one if `adds` is set. */
export function withCount<Line extends StockTakingLine>(
  line: Line,
  counted: Counted,
  { adds = false, ratesFollow = isAssisted(line) } = {},
): Line {
  const itemUseQty = adds ? sum([line.itemUseQty, counted.itemUseQty]) : counted.itemUseQty;
  const itemQty = adds ? sum([line.itemQty, counted.itemQty]) : counted.itemQty;
  const itemUseRate = ratesFollow && itemUseQty > 0 && itemQty > 0 ? quotient(itemQty, itemUseQty) : line.itemUseRate;
  return { ...line, itemUseQty, itemQty, itemUseRate };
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
