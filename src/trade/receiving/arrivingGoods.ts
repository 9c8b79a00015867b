import type { Countable } from '#/documents/takenUpAgain';
import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import type { UnitOption } from '#/services/goods/records';
import { rateOf, surplusOf } from '#/services/goods/units';
import { pick } from '#/services/http/pick';
import { difference, product, quotient, round } from '#/services/numbers/round';

/** What is still to come on a line, in its units. */
interface Expected {
  /** The unit with the rate of the sent line, where pieces have a weight of their own. */
  unit?: UnitOption;
  useQty: number;
  presentUnit: UnitOption;
  presentUseQty: number;
}

/** A document whose goods are received, in the names that it gives to the fields of its lines. */
interface Named<Line> {
  kind: LineSubject['kind'];
  /** The field that holds the tick. */
  tick: 'confirmed' | 'checkFlag';
  expected(line: Line): Expected;
  /** The whole number of pieces that are still to come, where their weight doesn't follow from it. */
  pieces?(line: Line): number | undefined;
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

/** Returns free goods in the unit that the line counts them in. `rate` is that of the use unit. */
export function presentsIn(line: Countable, presentQty = 0, rate = rateOf(line)) {
  const { itemPresentUnit, itemUseUnit, itemPresentUseRate } = line;
  const label = itemPresentUnit || itemUseUnit;
  const presentUnit = { label, value: label === itemUseUnit ? rate : itemPresentUseRate || 1 };
  return { presentUnit, presentUseQty: quotient(presentQty, presentUnit.value) };
}

const FREE = ['itemPresentUnit', 'itemPresentUseRate', 'itemPresentUseQty', 'itemPresentQty'] as const;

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
 *
 * A change applies to all of these documents. `receivedAtRandom.test.ts` tries it with each.
 *
 * |                       | `arrivingPurchases` | `arrivingDeliveries` | `arrivingTransfers` |
 * | --------------------- | ------------------- | -------------------- | ------------------- |
 * | come in parts         | yes                 | no                   | yes                 |
 * | more than was ordered | if allowed          | if allowed           | no                  |
 * | red orders            | no                  | yes                  | yes                 |
 * | several orders as one | no                  | no                   | yes                 |
 */
export function arrivingGoods<Line extends Countable>({ kind, tick, expected, pieces }: Named<Line>) {
  const withTick = (line: Line, isTicked: boolean): Line => ({ ...line, [tick]: isTicked });
  const hasTick = (line: Line): boolean => !!(line as Partial<Record<typeof tick, boolean>>)[tick];

  /** Sets quantities that nobody counts here. */
  const set = (line: Line, change: LineChange): Line => changeLine(line, change, { kind, hasOwnRate: false }).line;

  /** The first quantities of a line. */
  const first = (line: Line, isByHand: boolean): LineChange => {
    const all = expected(line);
    return isByHand && all.useQty ? { ...all, ...NOTHING } : all;
  };

  /** Returns how many more free goods a line holds than these. Pieces may be as many, or weigh as much. */
  function freeSurplus(line: Line, { presentUnit, presentUseQty }: Omit<Expected, 'useQty'>): number {
    const isInUnit = line.itemPresentUnit === presentUnit.label;
    if (isInUnit && shown(line.itemPresentUseQty) === shown(presentUseQty)) return 0;
    return shown(difference(line.itemPresentQty ?? 0, product(presentUseQty, presentUnit.value)));
  }

  /**
   * Free goods come with the first unit and go with the last, unless somebody has typed another number. Pieces of them
   * aren't weighed: they keep the weight that was sent, whatever the others weigh.
   */
  function withFree(line: Line, before: Line, { useQty, presentUnit, presentUseQty }: Expected): Line {
    const due = ({ itemUseQty }: Line): number => (itemUseQty || !useQty ? presentUseQty : 0);
    const [had, has] = [due(before), due(line)];
    const isTyped = !!freeSurplus(before, { presentUnit, presentUseQty: had });
    if (had === has || isTyped) return { ...line, ...pick(before, FREE) };
    return {
      ...line,
      itemPresentUnit: presentUnit.label,
      itemPresentUseRate: presentUnit.value,
      itemPresentUseQty: has,
      itemPresentQty: round(product(has, presentUnit.value), 4),
    };
  }

  /** The last pieces weigh what is left, though the first ones were heavier. */
  function asRest(line: Line, { useQty, unit }: Expected): Line {
    if (line.itemUseQty !== pieces?.(line)) return line;
    const qty = round(product(useQty, unit?.value ?? rateOf(line)), 4);
    return changeLine(line, { qty }, { kind, hasOwnRate: true }).line;
  }

  const subject: LineSubject<Line> = {
    kind,
    toCome(line) {
      const { useQty, presentUseQty } = expected(line);
      return Math.min(useQty, presentUseQty);
    },
    follow(typed, { useQty, more, qty }, before) {
      const all = expected(before);
      const isNumber = (useQty ?? more) !== undefined && qty === undefined;
      const isAll = isNumber && shown(typed.itemUseQty) === shown(all.useQty);
      const line = isAll ? set(typed, { unit: all.unit, useQty: all.useQty }) : isNumber ? asRest(typed, all) : typed;
      return all.presentUseQty ? withFree(line, before, all) : line;
    },
  };

  /** Returns the line without a count. */
  const emptied = (line: Line): Line => set(line, { ...NOTHING, ...first(line, true) });

  /** Counts more of the goods, or as many as are named. The line is ticked with it. */
  function count(line: Line, change: LineChange, about?: Pick<LineSubject, 'goods'>): Changed<Line> {
    const isAnew = !!change.more && line.isCounted === false;
    const changed = changeLine(isAnew ? set(line, NOTHING) : line, change, { ...subject, ...about });
    return { ...changed, line: { ...withTick(changed.line, true), isCounted: true } };
  }

  /** Ticks or unticks a line. Only one that has begun without a quantity gets one with the tick, and loses it again. */
  function ticked(line: Line, isTicked: boolean, beginsEmpty: boolean | undefined): Line {
    const [nothing, all] = [first(line, true), first(line, false)];
    const [before, after] = isTicked ? [nothing, all] : [all, nothing];
    if (!beginsEmpty || line.isCounted || line.itemUseQty !== before.useQty) return withTick(line, isTicked);
    return { ...withTick(set(line, after), isTicked), isCounted: false };
  }

  const isOnlyFree = (line: Line): boolean => {
    const { useQty, presentUseQty } = expected(line);
    return !useQty && !!presentUseQty;
  };

  /** Whether a further scan would count too much. */
  const isComplete = (line: Line): boolean => {
    if (isOnlyFree(line)) return hasTick(line);
    const { useQty } = expected(line);
    const arrived = line.isCounted === false && !hasTick(line) ? {} : line;
    return surplusOf(arrived, product(useQty, rateOf(line))) >= 0;
  };

  return {
    expected,
    first,
    subject,
    emptied,
    count,
    isOnlyFree,
    tick: ticked,

    /** Returns the line at the beginning of a receipt. */
    begin: (line: Line, change: LineChange): Line => ({ ...set(line, change), isCounted: false }),

    /** Counts one more. A red order takes goods back, and counts down. Of goods that only come free it counts all. */
    scan: (line: Line): Changed<Line> =>
      isOnlyFree(line) ? { line: ticked(line, true, true) } : count(line, { more: expected(line).useQty < 0 ? -1 : 1 }),

    /**
     * Returns the line that a scan counts on, where the goods have several: the first that still expects some. Lines of
     * free goods come last.
     */
    toScan(lines: readonly Line[]): Line | undefined {
      const free = lines.filter(isOnlyFree);
      const paid = lines.filter((line) => !isOnlyFree(line));
      const open = [...paid, ...free].find((line) => !isComplete(line));
      // The first scan counts all free pieces at once, so one more may be the next of them. Otherwise it is a surplus.
      const several = free.filter((line) => size(expected(line).presentUseQty) > 1);
      return open ?? several.at(-1) ?? paid.at(-1) ?? free.at(-1);
    },

    /** Whether fewer goods have come than were expected, paid or free. */
    isShort(line: Line): boolean {
      const all = expected(line);
      const { useQty, presentUseQty } = all;
      return size(shown(line.itemUseQty)) < size(shown(useQty)) || freeSurplus(line, all) * presentUseQty < 0;
    },
  };
}
export type ArrivingGoods<Line extends Countable> = ReturnType<typeof arrivingGoods<Line>>;
