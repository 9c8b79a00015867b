import { quantityBounds } from '#/services/documents/quantityBounds';
import { baseQtyWith, rateOf } from '#/services/goods/units';
import { difference, quotient, round, sum } from '#/services/numbers/round';
import type { BarcodeParams } from '#/services/session/setting';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

/** What was counted, in the use unit and in base units. */
export interface Counted {
  itemUseQty: number;
  itemQty: number;
}
type Units = Pick<StockTakingLine, 'itemUseUnit' | 'itemUseRate' | 'itemAssistUnit'> &
  Partial<Pick<StockTakingLine, 'itemUseQty' | 'itemQty'>>;

export const countBounds = quantityBounds('count', { orderForbidNegative: true });
export const isTooMuch = (quantity: number): boolean => quantity > countBounds.max;

/** The back office says null about a line that nobody has counted yet. */
export const isLineCounted = ({ itemUseQty }: Pick<StockTakingLine, 'itemUseQty'>): boolean =>
  typeof itemUseQty === 'number';

/** How far a line differs from the stock, in the use unit: what the back office says, with what was counted since. */
export function countDifference(line: StockTakingLine): number | undefined {
  const { itemPhaseQty, itemQty, originalItemQty } = line;
  if (typeof itemPhaseQty !== 'number') return undefined;
  return round(sum([itemPhaseQty, quotient(difference(itemQty ?? 0, originalItemQty ?? 0), rateOf(line))]), 4);
}

/** Assist units are counted beside the base unit: each line has the rate of its own two counts. */
export const isAssisted = ({ itemUseUnit, itemAssistUnit }: Units): boolean =>
  !!itemAssistUnit && itemUseUnit === itemAssistUnit;

/** A count in the use unit. `line` is what was counted before. */
export const inUseUnit = (itemUseQty: number, line: Units): Counted => ({
  itemUseQty,
  itemQty: baseQtyWith(line, itemUseQty),
});

/** A count in base units. Where the rate follows the counts, the one in the use unit stays as it is. */
export const inBaseUnit = (itemQty: number, line: Units, { itemUseQty }: Counted, keepsUseQty: boolean): Counted => ({
  itemUseQty: keepsUseQty ? itemUseQty : quotient(itemQty, rateOf(line)),
  itemQty,
});

/**
 * The count after a change of units. Two boxes stay two boxes when a lot says how much one holds; in another unit the
 * goods stay as many as they were.
 */
export function repacked(counted: Partial<Counted>, from: Units, to: Units): Partial<Counted> {
  const { itemUseQty } = counted;
  if (typeof itemUseQty !== 'number') return {};
  if (from.itemUseUnit === to.itemUseUnit) return inUseUnit(itemUseQty, to);
  const { itemQty = inUseUnit(itemUseQty, from).itemQty } = counted;
  return { itemUseQty: quotient(itemQty, rateOf(to)), itemQty };
}

/** The line with what was counted, on top of what it had where counts are added. */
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

/** The part of a label that names its goods. */
const GOODS = 7;

/** What a label of the scales says about its goods: money, or a weight in base units. Nothing where it says neither. */
export function readLabel(code: string, params: BarcodeParams): { money: number } | { weight: number } | undefined {
  const { chooseBarType, lengthOfMoney = 0, precisionOfMoney = 0, lengthOfWeight = 0, precisionOfWeight = 0 } = params;
  const fields = { 1: lengthOfMoney, 2: lengthOfWeight, 3: lengthOfMoney + lengthOfWeight }[chooseBarType ?? 0];
  // A check digit comes last.
  if (!fields || code.length !== GOODS + fields + 1) return undefined;
  const read = (from: number, digits: number, decimals: number) =>
    quotient(Number(code.slice(from, from + digits)) || 0, 10 ** decimals);
  if (chooseBarType === 1) return { money: read(GOODS, lengthOfMoney, precisionOfMoney) };
  const behind = chooseBarType === 3 ? lengthOfMoney : 0;
  return { weight: read(GOODS + behind, lengthOfWeight, precisionOfWeight) };
}
