import { lineMoney, moneyInEditor } from '#/services/documents/lineMoney';
import { getItemPresentInfo } from '#/services/goods/presentInfo';
import type { LotRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { baseQtyWith, rateOf } from '#/services/goods/units';
import { product, quotient, round, sum } from '#/services/numbers/round';

/** Rules that a kind of document may set for its lines, besides whether the rate of the use unit is fixed. */
export interface LineOptions {
  /** A line whose use quantity has four decimals or more is stored in the base unit. */
  autoAdjustUseUnit?: boolean;
  /** Where a line keeps its own rate: a new rate keeps the use price and changes the base price. */
  changeQtyFixUsePrice?: boolean;
  /** Use quantities are whole numbers. */
  integerOnly?: boolean;
  /** Rounds a use price that was calculated from a base price, such as by the book's price rounding. */
  formatOriginUsePrice?: (usePrice: number) => number;
  /** Decimals of a use quantity worked out from a base quantity; 3 when absent or 0. */
  precision?: number;
  /**
   * Whether the quantity is fixed in base units, as it was weighed or comes from another document. Another unit or lot
   * then only converts the use quantity. Otherwise the typed number stays, and a new unit changes the base quantity.
   */
  isSettled?: boolean;
}

type Edit<Value> = <Line extends OrderLine>(line: Line, value: Value) => Line;

/** The edits of a line. Each returns the new line with all that follows from it. */
export interface LineRules {
  changeUseQty: Edit<number>;
  changeQty: Edit<number>;
  changeUsePrice: Edit<number>;
  changePrice: Edit<number>;
  changeUnit: Edit<UnitOption>;
  changeLot: Edit<LotRecord>;
  changeMoney: Edit<number>;
  changePresentUseQty: Edit<number>;
  changePresentUnit: Edit<UnitOption>;
  /** Returns the line to store once the user has confirmed it. */
  adjustUseUnit: <Line extends OrderLine>(line: Line) => Line;
}

/**
 * A price that the user types removes the policy or discount that had set it. The fields stay as undefined, so that
 * drafts that merge the changed line into the old one lose them, too.
 */
export const withoutPolicy = <Line extends OrderLine>(line: Line): Line => ({
  ...line,
  policyFid: undefined,
  orderDetailPolicyPrice: undefined,
  wholesaleBookDiscountAmount: undefined,
  bookDetailPolicyPrice: undefined,
});

/** Free goods counted in the use unit take its new rate. Their number stays, or their amount if it is settled. */
function presentsFollow<Line extends OrderLine>(line: Line, isSettled = false): Line {
  const { itemUseUnit, itemUseRate, itemPresentUnit, itemPresentUseRate, itemPresentUseQty: number = 0 } = line;
  if (itemPresentUnit !== itemUseUnit || itemPresentUseRate === itemUseRate) return line;
  const itemPresentQty = isSettled ? (line.itemPresentQty ?? 0) : baseQtyWith({ itemUseRate }, number);
  const itemPresentUseQty = isSettled ? round(quotient(itemPresentQty, itemUseRate), 3) : number;
  return { ...line, itemPresentUseRate: itemUseRate, itemPresentUseQty, itemPresentQty };
}

/** Changes the unit of a line. Pieces that were counted in its assist unit aren't known in another one. */
const inUseUnit = ({ itemUseUnit, itemAssistUnit, itemAssistQty }: OrderLine, label: string) => ({
  itemUseUnit: label,
  ...(itemAssistQty && itemUseUnit === itemAssistUnit && label !== itemUseUnit && { itemAssistQty: undefined }),
});

/** The use unit's rate is fixed: a typed base quantity changes the use quantity. */
export function fixedRateRules(options: LineOptions = {}): LineRules {
  const { integerOnly, autoAdjustUseUnit, formatOriginUsePrice, isSettled } = options;
  const precision = options.precision || 3;

  /** Returns the base and use price of a use unit, rounded as the document kind asks. Some users see no prices. */
  const pricesAt = (basePrice: number | undefined, rate: number) => {
    if (basePrice === undefined) return {};
    const usePrice = product(basePrice, rate);
    if (!formatOriginUsePrice) return { itemPrice: basePrice, itemUsePrice: usePrice };
    const kept = formatOriginUsePrice(usePrice);
    return { itemPrice: quotient(kept, rate), itemUsePrice: kept };
  };

  /** Keeps the number: 2 boxes become 2 cartons. */
  const sameNumber = ({ itemUseQty }: OrderLine, rate: number) => ({
    itemUseQty,
    itemQty: baseQtyWith({ itemUseRate: rate }, itemUseQty),
  });
  /** Keeps the amount and converts it to the new unit. */
  const sameAmount = ({ itemQty }: OrderLine, rate: number) => ({
    itemUseQty: round(quotient(itemQty, rate), precision),
    itemQty,
  });

  return {
    changeUseQty(line, typed) {
      const itemUseQty = integerOnly ? round(typed, 0) : typed;
      return { ...line, itemUseQty, itemQty: baseQtyWith(line, itemUseQty) };
    },

    changeQty(line, itemQty) {
      const exact = quotient(itemQty, line.itemUseRate);
      if (!integerOnly) return { ...line, itemUseQty: round(exact, precision), itemQty };
      const itemUseQty = round(exact, 0);
      return { ...line, itemUseQty, itemQty: product(itemUseQty, line.itemUseRate) };
    },

    changeUsePrice: (line, itemUsePrice) =>
      withoutPolicy({ ...line, itemUsePrice, itemPrice: quotient(itemUsePrice, line.itemUseRate) }),

    changePrice: (line, itemPrice) =>
      withoutPolicy({ ...line, itemPrice, itemUsePrice: product(itemPrice, line.itemUseRate) }),

    changeUnit(line, { label, value }) {
      const itemUseRate = value || 1;
      const changed = {
        ...line,
        ...pricesAt(line.itemPrice, itemUseRate),
        ...inUseUnit(line, label),
        itemUseRate,
        ...(isSettled ? sameAmount : sameNumber)(line, itemUseRate),
      };
      return presentsFollow(changed, isSettled);
    },

    /**
     * In the same unit 2 boxes stay 2 boxes, with the rate of the lot, unless the quantity is settled. In another unit
     * the amount stays.
     */
    changeLot(line, lot) {
      if (!(lot.lotAmount > 0)) return { ...line, itemLotNumber: lot.lotNumber };
      const isSameUnit = lot.lotUseUnit === line.itemUseUnit;
      const staysAsIs = isSameUnit && !!isSettled && !!line.itemQty;
      const itemUseRate = (staysAsIs && line.itemUseRate) || lot.lotRate || 1;
      const changed = {
        ...line,
        ...pricesAt(lot.lotCostPrice ?? line.itemPrice, itemUseRate),
        itemLotNumber: lot.lotNumber,
        ...inUseUnit(line, lot.lotUseUnit),
        itemUseRate,
        ...(!staysAsIs && (isSameUnit ? sameNumber : sameAmount)(line, itemUseRate)),
        itemTare: lot.lotTare,
        itemInventoryQty: lot.lotAmount,
      };
      return presentsFollow(changed, isSettled);
    },

    changeMoney: (line, money) => ({
      ...line,
      itemPrice: line.itemQty ? quotient(money, line.itemQty) : line.itemPrice,
      itemUsePrice: line.itemQty ? quotient(product(money, line.itemUseRate), line.itemQty) : line.itemUsePrice,
    }),

    changePresentUseQty(line, itemPresentUseQty) {
      // Free goods without a unit are shown in that of the line.
      const itemPresentUnit = line.itemPresentUnit || line.itemUseUnit;
      const itemPresentUseRate = itemPresentUnit === line.itemUseUnit ? line.itemUseRate : line.itemPresentUseRate || 1;
      const held = {
        itemUseRate: itemPresentUseRate,
        itemUseQty: line.itemPresentUseQty,
        itemQty: line.itemPresentQty,
      };
      const itemPresentQty = baseQtyWith(held, itemPresentUseQty);
      return { ...line, itemPresentUnit, itemPresentUseRate, itemPresentUseQty, itemPresentQty };
    },

    changePresentUnit(line, { label, value }) {
      const { itemPresentUseQty = 0 } = line;
      const itemPresentUseRate = label === line.itemUseUnit ? rateOf(line) : value;
      const itemPresentQty = baseQtyWith({ itemUseRate: itemPresentUseRate }, itemPresentUseQty);
      return { ...line, itemPresentUnit: label, itemPresentUseRate, itemPresentUseQty, itemPresentQty };
    },

    adjustUseUnit(line) {
      const hasManyDecimals = /\.\d{4,}$/.test(String(quotient(line.itemQty, line.itemUseRate)));
      if (!autoAdjustUseUnit || !hasManyDecimals) return line;
      const { itemQty, itemUnit, itemPrice } = line;
      return { ...line, itemUseRate: 1, itemUseQty: itemQty, itemUseUnit: itemUnit, itemUsePrice: itemPrice };
    },
  };
}

/** Each line keeps its own rate, as pieces of cheese do: a typed base quantity changes the rate. */
export function ownRateRules(options: LineOptions = {}): LineRules {
  const fixed = fixedRateRules(options);

  const newRate = <Line extends OrderLine>(line: Line, itemQty: number): Line => {
    if (!line.itemUseQty || !itemQty) return { ...line, itemQty };
    const itemUseRate = quotient(itemQty, line.itemUseQty);
    if (line.itemPrice === undefined) return { ...line, itemQty, itemUseRate };
    const prices = options.changeQtyFixUsePrice
      ? { itemPrice: quotient(line.itemUsePrice, itemUseRate) }
      : { itemUsePrice: product(line.itemPrice, itemUseRate) };
    return { ...line, ...prices, itemQty, itemUseRate };
  };

  return {
    ...fixed,
    // A weight that was entered before the count stays, and sets the rate.
    changeUseQty: (line, itemUseQty) =>
      line.itemQty && !line.itemUseQty && itemUseQty && line.itemUseUnit !== line.itemUnit
        ? presentsFollow(newRate({ ...line, itemUseQty }, line.itemQty))
        : fixed.changeUseQty(line, itemUseQty),
    changeQty: (line, itemQty) =>
      presentsFollow(line.itemUseUnit === line.itemUnit ? fixed.changeQty(line, itemQty) : newRate(line, itemQty)),
    // Free pieces may have a weight of their own.
    changePresentUseQty(line, useQty) {
      const isPiece = line.itemPresentUnit === line.itemUseUnit;
      const itemUseRate = (isPiece && line.itemPresentUseRate) || line.itemUseRate;
      return { ...fixed.changePresentUseQty({ ...line, itemUseRate }, useQty), itemUseRate: line.itemUseRate };
    },
    changeLot(line, lot) {
      const changed = fixed.changeLot(line, lot);
      return lot.lotAmount > 0 ? { ...changed, preItemUseRate: changed.itemUseRate } : changed;
    },
    adjustUseUnit: (line) => line,
  };
}

/** The changes of a line, applied in the order in which the caller names them. */
export interface LineChange {
  useQty?: number;
  /** Added to the use quantity, as scans do. */
  more?: number;
  qty?: number;
  usePrice?: number;
  price?: number;
  money?: number;
  unit?: UnitOption;
  lot?: LotRecord;
  presentUseQty?: number;
  presentUnit?: UnitOption;
}

const EDITS: { [Field in keyof LineChange]-?: (rules: LineRules) => Edit<NonNullable<LineChange[Field]>> } = {
  useQty: ({ changeUseQty }) => changeUseQty,
  more:
    ({ changeUseQty }) =>
    (line, more) =>
      changeUseQty(line, sum([line.itemUseQty, more])),
  qty: ({ changeQty: change }) => change,
  usePrice: ({ changeUsePrice }) => changeUsePrice,
  price: ({ changePrice }) => changePrice,
  money: ({ changeMoney }) => changeMoney,
  unit: ({ changeUnit }) => changeUnit,
  lot: ({ changeLot }) => changeLot,
  presentUseQty: ({ changePresentUseQty }) => changePresentUseQty,
  presentUnit: ({ changePresentUnit }) => changePresentUnit,
};

/**
 * The fields that a change may repeat. An equal value is skipped, so that a line keeps its exact figures when only its
 * remark was edited.
 */
const HELD: { [Field in keyof LineChange]?: (line: OrderLine) => number | undefined } = {
  useQty: ({ itemUseQty }) => itemUseQty,
  qty: ({ itemQty }) => itemQty,
  usePrice: ({ itemUsePrice }) => itemUsePrice,
  price: ({ itemPrice }) => itemPrice,
  money: moneyInEditor,
  presentUseQty: ({ itemPresentUseQty }) => itemPresentUseQty,
};

const isInUnit = ({ itemUseUnit, itemUseRate }: OrderLine, { label, value }: UnitOption): boolean =>
  itemUseUnit === label && itemUseRate === value;

/** Returns the line after the change, or the same object when nothing has changed. */
export function applyChange<Line extends OrderLine>(
  line: Line,
  change: LineChange,
  rulesOf: (line: Line) => LineRules,
): Line {
  let changed = line;
  for (const field of Object.keys(change) as (keyof LineChange)[]) {
    if (change[field] === undefined || HELD[field]?.(changed) === change[field]) continue;
    if (field === 'unit' && isInUnit(changed, change.unit!)) continue;
    const edit = EDITS[field](rulesOf(changed)) as Edit<unknown>;
    changed = edit(changed === line ? startLine(line) : changed, change[field]);
  }
  return changed;
}

const FIGURES = ['itemUseQty', 'itemQty', 'itemUsePrice', 'itemPrice'] as const;

/**
 * Keeps the money until a quantity or a price changes. A typed amount stays, even if the price calculated from it has
 * endless decimals.
 */
export function moneyFollows<Line extends OrderLine>(
  line: Line,
  before: Line,
  { money }: LineChange = {},
  moneyOf: (line: Line) => number = lineMoney,
): Line {
  if (FIGURES.every((figure) => line[figure] === before[figure])) return line;
  return { ...line, itemMoney: money !== undefined && line.itemQty ? money : moneyOf(line) };
}

const withRate = <Line extends OrderLine>(line: Line): Line =>
  line.itemUseRate ? line : { ...line, itemUseRate: rateOf(line) };

/** Returns the line for an editor: with a rate, and with its free goods in normal form where the kind has them. */
export function startLine<Line extends OrderLine>(line: Line): Line {
  const rated = withRate(line);
  return 'itemPresentUnit' in line ? { ...rated, ...getItemPresentInfo(rated) } : rated;
}
