import { useState } from 'react';
import { changeLine, quantitiesProblem, rulesFor } from '#/services/documents/changeLine';
import { type LineSubject, lineOptions } from '#/services/documents/lineOptions';
import { type LineChange, startLine } from '#/services/documents/lineRules';
import type { LotRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { isRounded } from '#/services/goods/units';
import { sum } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';

const findUnit = (unit: UnitOption | string, units?: UnitOption[]): UnitOption | undefined =>
  typeof unit === 'string' ? units?.find(({ label }) => label === unit) : unit;

interface Held<Line> {
  source: Line;
  working: Line;
  /** How often a quantity was entered by hand. The quantity that the line begins with counts as one. */
  entries: number;
  /** The quantity that was typed or added up so far. */
  total: number;
  /** The weight on the scale, while it isn't added to the total. */
  load?: number;
  /** A weight that was entered before the count. It stays the weight of the goods, however many pieces are typed. */
  weight?: number;
  /** The quantity was entered in base units, so another unit doesn't change it. */
  isSettled: boolean;
  isPriceTyped: boolean;
  /** The field that was changed last, and the copy before that. */
  last?: { field: string; before: Held<Line> };
}

/** Whether the change sets the price, by a price or by the money. */
const isPrice = ({ usePrice, price, money }: LineChange): boolean => (usePrice ?? price ?? money) !== undefined;

interface Start {
  /** The line begins with the expected quantity, which wasn't counted, so the first weight replaces it. */
  isExpected?: boolean;
}

const begin = <Line extends OrderLine>(
  source: Line,
  { isSettled }: LineSubject<Line>,
  { isExpected = false }: Start,
): Held<Line> => ({
  source,
  working: startLine(source),
  entries: source.itemQty && !isExpected ? 1 : 0,
  total: isExpected ? 0 : source.itemQty,
  // A quantity of 0.208 boxes wasn't typed: it is the rounded form of 5 pieces.
  isSettled: isSettled || isRounded(source),
  isPriceTyped: false,
});

/**
 * A working copy of one line while its editor is open. Another line from the caller starts a new copy. The kind of
 * document, the goods and the settings decide what follows from each change.
 */
export function useLineEdit<Line extends OrderLine>(opened: Line, subject: LineSubject<Line>, start: Start = {}) {
  const setting = useSession((state) => state.setting);
  const [held, setHeld] = useState(() => begin(opened, subject, start));
  const current = held.source === opened ? held : begin(opened, subject, start);
  if (current !== held) setHeld(current);
  const { working: line, entries } = current;

  /** Whether each piece has its own weight. In the base unit the number is the weight. */
  const isByPiece = (now: Line): boolean =>
    !lineOptions(now, subject, setting).cascade && now.itemUseUnit !== now.itemUnit;

  /**
   * A field reports each digit, and each one changes the line as it was before the first. So a number that is put back
   * leaves the line unchanged, with its typed amount and its promotion.
   */
  const changed = (now: Held<Line>, change: LineChange, more?: Partial<Line>): Held<Line> => {
    const field = Object.keys(change).join();
    const from = now.last?.field === field ? now.last.before : now;
    const before = more ? { ...from.working, ...more } : from.working;
    const isCountedAnew = change.useQty !== undefined && change.useQty !== before.itemUseQty && !isByPiece(before);
    let weight = isCountedAnew ? undefined : from.weight;
    if (change.qty !== undefined) weight = from.weight || !before.itemUseQty ? change.qty : undefined;
    const whole = change.useQty && weight ? { ...change, qty: weight } : change;
    const isSettled = change.qty !== undefined || (from.isSettled && !isCountedAnew);
    const working = changeLine(before, whole, { ...subject, isSettled }, setting).line;
    const isPriceTyped = now.isPriceTyped || isPrice(change);
    return { ...now, weight, isSettled, isPriceTyped, working, last: { field, before: from } };
  };
  const edit = (change: LineChange, more?: Partial<Line>) => setHeld((now) => changed(now, change, more));
  /** A typed quantity replaces all that was weighed before. */
  const enter = (change: LineChange) =>
    setHeld((now) => {
      const entered = changed(now, change);
      return { ...entered, total: entered.working.itemQty, load: undefined, entries: now.entries + 1 };
    });

  return {
    line,
    setLine: (working: Line) => setHeld((now) => ({ ...now, working, last: undefined })),
    change: {
      // The number of pieces doesn't tell their weight.
      useQty: (useQty: number) => (isByPiece(line) ? edit : enter)({ useQty }),
      qty: (qty: number) => enter({ qty }),
      usePrice: (usePrice: number) => edit({ usePrice }),
      price: (price: number) => edit({ price }),
      money: (money: number) => edit({ money }),
      unit: (name: UnitOption | string, units?: UnitOption[]) => {
        const unit = findUnit(name, units);
        if (unit) edit({ unit });
      },
      lot: (lot: LotRecord, more?: Partial<Line>) => edit({ lot }, more),
      presentUseQty: (presentUseQty: number) => edit({ presentUseQty }),
      presentUnit: (name: string, units: UnitOption[]) => {
        const presentUnit = findUnit(name, units);
        if (presentUnit) edit({ presentUnit });
      },
    },
    /** The props with which `Balance` weighs the line. */
    scale: {
      unit: line.itemUnit,
      entries,
      onChange: (qty: number) => setHeld((now) => ({ ...changed(now, { qty }), load: qty })),
    },
    /** Adds the new weight to the earlier quantity, once. */
    addUp: () =>
      setHeld((now) => {
        if (now.load === undefined) return now;
        const total = sum([now.total, now.load]);
        return { ...changed(now, { qty: total }), total, load: undefined, entries: now.entries + 1 };
      }),
    /** The user has typed a price or an amount. Prices also follow from weights, units and lots. */
    isPriceTyped: current.isPriceTyped,
    /** Why the line can't be kept with its quantities. */
    problem: quantitiesProblem(line, subject, opened, setting),
    /** Returns the line to store. */
    adjusted: () => rulesFor(line, subject, setting).adjustUseUnit(line),
  };
}
