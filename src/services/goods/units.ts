import type { GoodsRecord, LotRecord, UnitOption } from '#/services/goods/records';
import { difference, product, quotient, round, sum } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';

export type PackUnit = 'Inventory' | 'Transfer' | 'Purchase' | 'Wholesale' | 'Assist';
type GoodsUnits = Pick<GoodsRecord, `item${PackUnit}${'Unit' | 'Rate'}` | 'itemUnit'>;

/** The unit that a line counts in, and the base units in one of it. */
export interface CountedUnit {
  itemUseUnit: string;
  itemUseRate: number;
}

/**
 * Returns the unit with its rate. Goods without the unit count in base units, whatever their rate is. An absent rate
 * and 0 are 1.
 */
export const countedIn = (
  { itemUnit }: Pick<GoodsRecord, 'itemUnit'>,
  unit?: string | null,
  rate?: number | null,
): CountedUnit => (unit ? { itemUseUnit: unit, itemUseRate: rate || 1 } : { itemUseUnit: itemUnit, itemUseRate: 1 });

/** One of the units of the goods; the base unit when none is named. */
export const packUnit = (goods: GoodsUnits, pack?: PackUnit): CountedUnit =>
  pack ? countedIn(goods, goods[`item${pack}Unit`], goods[`item${pack}Rate`]) : countedIn(goods);

/** The unit of a new line: the assist unit where the account set counts in them, otherwise that of the document kind. */
export const lineUnit = (
  goods: GoodsUnits,
  pack: PackUnit | undefined,
  { enableAssistUnit }: Pick<Setting, 'enableAssistUnit'>,
): CountedUnit => packUnit(goods, enableAssistUnit && goods.itemAssistUnit ? 'Assist' : pack);

const KILOGRAMS = ['公斤', '千克', 'kg'];
/** Whether a weight is a quantity in this unit. */
export const isKilogram = (unit = ''): boolean => KILOGRAMS.includes(unit.toLowerCase());
/** Whether goods are weighed that are counted in this unit. */
export const isWeight = (unit = ''): boolean => isKilogram(unit) || unit === '斤';

/** The rate of a line as it is stored, where it may be missing or 0. */
export const rateOf = ({ itemUseRate }: { itemUseRate?: number | null }): number => itemUseRate || 1;

/** Returns the price of a base unit. Users who may not see prices get lines without them. */
export const basePrice = (usePrice: number | undefined, rate?: number): number | undefined =>
  usePrice === undefined ? undefined : quotient(usePrice, rate || 1);

/** Returns a base quantity in another unit. 8 decimals are enough for a third of a box, which has endless ones. */
export const inUnit = (quantity: number | null | undefined, rate?: number | null): number =>
  round(quotient(quantity || 0, rate || 1), 8);

/** Stored lines may lack any of these fields. */
type Counted = { [Field in 'itemUseQty' | 'itemQty' | 'itemUseRate']?: number | null };

/** Returns the use quantity in base units, as rounded for display. */
const asWritten = (line: Counted): number => round(product(line.itemUseQty || 0, rateOf(line)), 4);

/**
 * Returns the quantity of a line in base units. The use quantity may be rounded for display: 10 cartons of 24 are 0.417
 * cases. Use this to compare or change quantities.
 */
export function baseQtyOf(line: Counted): number {
  const [held, written] = [line.itemQty || 0, asWritten(line)];
  return Math.abs(held - written) < 0.001 * rateOf(line) ? held : written;
}

/** Whether the use quantity was rounded for display, as a user wouldn't type 0.417 cases. */
export const isRounded = (line: Counted): boolean => baseQtyOf(line) !== asWritten(line);

/**
 * Returns the quantity of the line in base units after a new use quantity. 5 cartons of 24 are shown as 0.208 cases: a
 * typed 0.208 means 5 cartons, and 1.208 one case more. Longer numbers weren't typed, and are exact.
 */
export function baseQtyWith(line: Counted, itemUseQty: number): number {
  const written = asWritten({ ...line, itemUseQty });
  if (Number.isInteger(itemUseQty) || round(itemUseQty, 3) !== itemUseQty) return written;
  const more = round(difference(itemUseQty, line.itemUseQty || 0), 3);
  if (Number.isInteger(more)) return round(sum([baseQtyOf(line), product(more, rateOf(line))]), 4);
  const whole = round(written, 0);
  return round(inUnit(whole, rateOf(line)), 3) === itemUseQty ? whole : written;
}

/**
 * Returns how much more a line holds than a quantity in base units, or less, as a number below 0. The rate of pieces has
 * four decimals, so 20 pieces that weigh 21.333 kg are counted as 21.334 kg. Such a trace is no difference. Of goods that
 * are given back, -3 are more than -2.
 */
export function surplusOf({ itemQty, itemUseQty }: Counted, expected: number): number {
  const held = itemQty || 0;
  const surplus = round(expected < 0 && held <= 0 ? difference(expected, held) : difference(held, expected), 3);
  return Math.abs(surplus) > Math.abs(product(itemUseQty || 0, 0.0001)) ? surplus : 0;
}

/** Whether the line holds a whole number of pieces, which weigh a trace more or less than by their rounded rate. */
const isCounted = (line: Counted): boolean => Number.isInteger(line.itemUseQty) && !surplusOf(line, asWritten(line));

/**
 * Returns a line that was read, with the rate that its quantities have. The back office rounds that of weighed pieces to
 * four decimals, and 21.333 kg would only be 19.999 of 20 pieces.
 */
export const withExactRate = <Line extends Counted>(line: Line): Line =>
  line.itemUseQty && line.itemQty && isCounted(line)
    ? { ...line, itemUseRate: quotient(line.itemQty, line.itemUseQty) }
    : line;

/** Returns the exact quantity of the line in the use unit. */
export const exactUseQty = (line: Counted): number =>
  isRounded(line) && !isCounted(line) ? inUnit(line.itemQty, line.itemUseRate) : round(line.itemUseQty || 0, 8);

/** Keeps the first of several options with the same name. */
const uniqueByLabel = (units: UnitOption[]): UnitOption[] =>
  units.filter(({ label }, index) => units.findIndex((other) => other.label === label) === index);

const option = (label: string | undefined, value: number | undefined): UnitOption[] =>
  label ? [{ label, value: value || 1 }] : [];

const baseUnit = ({ itemUnit }: GoodsUnits): UnitOption[] => option(itemUnit, 1);
const assistUnit = (goods: GoodsUnits): UnitOption[] => option(goods.itemAssistUnit, goods.itemAssistRate);
const packs = (goods: GoodsUnits): UnitOption[] => [
  ...option(goods.itemInventoryUnit, goods.itemInventoryRate),
  ...option(goods.itemTransferUnit, goods.itemTransferRate),
  ...option(goods.itemPurchaseUnit, goods.itemPurchaseRate),
  ...option(goods.itemWholesaleUnit, goods.itemWholesaleRate),
];

export interface UnitChoice {
  /** Only the assist unit is offered, where the goods have one. */
  enableAssistUnit?: boolean;
  /** The base unit is offered beside the assist unit. */
  enableItemUnit?: boolean;
  requestOrderNotAllowBasicUnit?: boolean;
}

/** The units that a line of the goods can be counted in. */
export function unitsOf(goods: GoodsUnits, choice: UnitChoice = {}): UnitOption[] {
  const { enableAssistUnit, enableItemUnit, requestOrderNotAllowBasicUnit } = choice;
  const assist = enableAssistUnit ? assistUnit(goods) : [];
  const base = requestOrderNotAllowBasicUnit ? [] : baseUnit(goods);
  if (assist.length) return enableItemUnit ? [...assist, ...base] : assist;
  return uniqueByLabel([...base, ...packs(goods)]);
}

/** Adds the unit of a lot with the lot's own rate. A unit that isn't offered yet is `added`, or left out. */
export function withLotUnit(
  units: UnitOption[],
  lot: Pick<LotRecord, 'lotUseUnit' | 'lotRate'> | undefined,
  added = false,
): UnitOption[] {
  if (!lot) return units;
  const own = { label: lot.lotUseUnit, value: lot.lotRate || 1 };
  if (units.some(({ label }) => label === own.label)) {
    return units.map((unit) => (unit.label === own.label ? own : unit));
  }
  return added ? [...units, own] : units;
}

export const findLot = (
  lots: readonly LotRecord[],
  itemNum: number | undefined,
  lotNumber: string | undefined,
): LotRecord | undefined =>
  lotNumber ? lots.find((lot) => lot.lotNumber === lotNumber && lot.itemNum === itemNum) : undefined;
