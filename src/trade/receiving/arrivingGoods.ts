import type { Countable } from '#/documents/takenUpAgain';
import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import type { UnitOption } from '#/services/goods/records';
import { rateOf, surplusOf } from '#/services/goods/units';
import { difference, quotient, round } from '#/services/numbers/round';

/** What is still to come on a line, in its units. */
interface Expected {
  /** The unit with the rate of the sent line, where pieces have a weight of their own. */
  unit?: UnitOption;
  useQty: number;
  presentUseQty: number;
  presentUnit?: UnitOption;
}

/** A document whose goods are received, in the names that it gives to the fields of its lines. */
interface Named<Line> {
  kind: LineSubject['kind'];
  /** The field that holds the tick. */
  tick: 'confirmed' | 'checkFlag';
  expected(line: Line): Expected;
  /** The paid goods that are still to come, in base units. Undefined for goods that nobody has ordered. */
  expectedQty(line: Line): number | undefined;
}

/** Goods may have been weighed before their pieces were counted, so both quantities are named. */
export const NOTHING = { useQty: 0, qty: 0, presentUseQty: 0 };

const size = (quantity: number): number => Math.abs(quantity);
/** Users see and type three decimals. Quantities calculated from the base unit may have more. */
const shown = (quantity = 0): number => round(quantity, 3);

/**
 * Returns what is left of a quantity. More may arrive than was sent: nothing is left then, also of a red order, whose
 * quantities are below 0.
 */
export const leftOf = (sent = 0, arrived = 0): number => (size(arrived) < size(sent) ? difference(sent, arrived) : 0);

/** Returns free goods in the unit that the line counts them in. */
export function presentsIn(line: Countable, presentQty: number): number {
  const { itemPresentUnit, itemUseUnit, itemPresentUseRate } = line;
  return quotient(presentQty, itemPresentUnit === itemUseUnit ? rateOf(line) : itemPresentUseRate || 1);
}

/**
 * How goods are received, whatever document they come with. A line begins with what is still to come, or, where users
 * scan and weigh, with nothing. `isCounted` is false until somebody counts it:
 *
 * - A **tick** says that all has come. It leaves a line that was counted, even as 0.
 * - A **scan** says that one more has come. The first one replaces a quantity that nobody has counted.
 * - A **typed or weighed** quantity says how much has come. Whoever counts the expected number, as it is shown, has all
 *   of it, with the weight that was sent.
 *
 * Free goods aren't counted apart. They come with the first unit and go with the last, unless somebody types another
 * number. Where only free goods are still to come, the line begins with them, and a scan ticks them.
 */
export function arrivingGoods<Line extends Countable>({ kind, tick, expected, expectedQty }: Named<Line>) {
  const withTick = (line: Line, isTicked: boolean): Line => ({ ...line, [tick]: isTicked });

  /** The first quantities of a line. */
  const first = (line: Line, isByHand: boolean): Expected => {
    const all = expected(line);
    return isByHand && all.useQty ? { unit: all.unit, ...NOTHING } : all;
  };

  const subject: LineSubject<Line> = {
    kind,
    toCome: (line) => expected(line).useQty,
    follow(typed, { useQty, more, qty }, before) {
      const { unit, useQty: most, presentUseQty } = expected(before);
      const isAll = (useQty ?? more) !== undefined && qty === undefined && shown(typed.itemUseQty) === shown(most);
      const line = isAll ? changeLine(typed, { unit, useQty: most }, { kind }).line : typed;
      const free = before.itemPresentUseQty ?? 0;
      const hasAllFree = shown(free) === shown(presentUseQty);
      const [hadBegun, hasBegun] = [!!before.itemUseQty, !!line.itemUseQty];
      const follows = hadBegun ? hasAllFree && (isAll || !hasBegun) : hasBegun && !free;
      if (!presentUseQty || !follows) return line;
      const { presentUnit, presentUseQty: next } = first(line, !hasBegun);
      return changeLine(line, { presentUnit, presentUseQty: next }, { kind }).line;
    },
  };

  /** Returns the line without a count. */
  const emptied = (line: Line): Line => changeLine(line, { ...NOTHING, ...first(line, true) }, { kind }).line;

  /** Counts more of the goods, or as many as are named. The line is ticked with it. */
  function count(line: Line, change: LineChange, about?: Pick<LineSubject, 'goods'>): Changed<Line> {
    const isAnew = !!change.more && line.isCounted === false;
    const before = isAnew ? changeLine(line, NOTHING, { kind }).line : line;
    const changed = changeLine(before, change, { ...subject, ...about });
    return { ...changed, line: { ...withTick(changed.line, true), isCounted: true } };
  }

  const isOnlyFree = (line: Line): boolean => {
    const { useQty, presentUseQty } = expected(line);
    return !useQty && !!presentUseQty;
  };

  const isComplete = (line: Line): boolean => {
    const all = expectedQty(line);
    const arrived = line.isCounted === false && !(line as Partial<Record<typeof tick, boolean>>)[tick] ? {} : line;
    return all !== undefined && surplusOf(arrived, all) >= 0;
  };

  return {
    expected,
    first,
    subject,
    emptied,
    count,
    isOnlyFree,

    /** Returns the line at the beginning of a receipt. */
    begin: (line: Line, change: LineChange): Line => ({
      ...changeLine(line, change, { kind, hasOwnRate: false }).line,
      isCounted: false,
    }),

    /** Ticks or unticks a line. Only one that has begun without a quantity gets one with the tick, and loses it again. */
    tick(line: Line, isTicked: boolean, beginsEmpty: boolean | undefined): Line {
      const [before, after] = [first(line, isTicked), first(line, !isTicked)];
      if (!beginsEmpty || line.isCounted || line.itemUseQty !== before.useQty) return withTick(line, isTicked);
      return { ...withTick(changeLine(line, after, { kind }).line, isTicked), isCounted: false };
    },

    /** Counts one more. A red order takes goods back, and counts down. */
    scan: (line: Line): Changed<Line> =>
      isOnlyFree(line) ? { line: withTick(line, true) } : count(line, { more: expected(line).useQty < 0 ? -1 : 1 }),

    /** Returns the line that a scan counts on, where the goods have several: the first that still expects some. */
    toScan: (lines: readonly Line[]): Line | undefined => lines.find((line) => !isComplete(line)) ?? lines.at(-1),

    /** Whether fewer goods have come than were expected, paid or free. */
    isShort(line: Line): boolean {
      const { useQty, presentUseQty } = expected(line);
      const isLess = (arrived = 0, sent = 0) => size(shown(arrived)) < size(shown(sent));
      return isLess(line.itemUseQty, useQty) || isLess(line.itemPresentUseQty, presentUseQty);
    },
  };
}
export type ArrivingGoods<Line extends Countable> = ReturnType<typeof arrivingGoods<Line>>;
