import { changeLine } from '#/services/documents/changeLine';
import { type LineSubject, lineOptions } from '#/services/documents/lineOptions';
import { type LineChange, startLine } from '#/services/documents/lineRules';
import type { LotRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { isRounded } from '#/services/goods/units';
import { sum } from '#/services/numbers/round';
import type { Setting } from '#/services/session/setting';

/** A line while its editor is open. */
export interface LineEdit<Line> {
  /** The line as the editor was given it. */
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
  /** The pieces are still those that were expected, and nobody has counted them. */
  isExpected: boolean;
  /** The quantity was entered in base units, so another unit doesn't change it. */
  isSettled: boolean;
  isPriceTyped: boolean;
  /** The field that was changed last, and the edit before that. */
  last?: { field: string; before: LineEdit<Line> };
}

export interface Start {
  /** The line begins with the expected quantity, which wasn't counted, so the first weight replaces it. */
  isExpected?: boolean;
}

export const beginEdit = <Line extends OrderLine>(
  source: Line,
  { isSettled }: LineSubject<Line>,
  { isExpected = false }: Start = {},
): LineEdit<Line> => ({
  source,
  working: startLine(source),
  isExpected,
  entries: source.itemQty && !isExpected ? 1 : 0,
  total: isExpected ? 0 : source.itemQty,
  // A quantity of 0.208 boxes wasn't typed: it is the rounded form of 5 pieces.
  isSettled: isSettled || isRounded(source),
  isPriceTyped: false,
});

const findUnit = (unit: UnitOption | string, units?: UnitOption[]): UnitOption | undefined =>
  typeof unit === 'string' ? units?.find(({ label }) => label === unit) : unit;

/** Returns the weight that stays, however many pieces are typed: one that was entered before anybody counted them. */
function weightAfter<Line extends OrderLine>(
  { weight, isExpected, working }: LineEdit<Line>,
  { qty }: LineChange,
  isCountedAnew: boolean,
): number | undefined {
  if (qty === undefined) return isCountedAnew ? undefined : weight;
  return weight || isExpected || !working.itemUseQty ? qty : undefined;
}

/** Returns the changes that an editor offers. Each passes a function to `update` that makes it to the latest state. */
export function editsOf<Line extends OrderLine>(
  subject: LineSubject<Line>,
  setting: Setting,
  update: (step: (now: LineEdit<Line>) => LineEdit<Line>) => void,
) {
  /** Whether each piece has its own weight. In the base unit the number is the weight. */
  const isByPiece = (line: Line): boolean =>
    !lineOptions(line, subject, setting).cascade && line.itemUseUnit !== line.itemUnit;

  /**
   * A field reports each digit, and each one changes the line as it was before the first. So a number that is put back
   * leaves the line unchanged, with its typed amount and its promotion.
   */
  const changed = (now: LineEdit<Line>, change: LineChange, more?: Partial<Line>): LineEdit<Line> => {
    const field = Object.keys(change).join();
    const from = now.last?.field === field ? now.last.before : now;
    const before = more ? { ...from.working, ...more } : from.working;
    const isCountedAnew = change.useQty !== undefined && change.useQty !== before.itemUseQty && !isByPiece(before);
    const weight = weightAfter(from, change, isCountedAnew);
    const whole = change.useQty && weight ? { ...change, qty: weight } : change;
    const isSettled = change.qty !== undefined || (from.isSettled && !isCountedAnew);
    // Nobody has typed the 2 boxes that are to come, so another unit converts them.
    const settled = { ...subject, isSettled: isSettled || from.isExpected };
    const working = changeLine(before, whole, settled, setting).line;
    // A lot in another unit keeps the amount, so nobody has typed its number.
    const isConverted = !!change.lot && working.itemUseUnit !== before.itemUseUnit;
    const isPriceTyped = now.isPriceTyped || (change.usePrice ?? change.price ?? change.money) !== undefined;
    const isExpected = from.isExpected && change.useQty === undefined;
    return {
      ...now,
      weight,
      isExpected,
      isSettled: isSettled || isConverted,
      isPriceTyped,
      working,
      last: { field, before: from },
    };
  };
  const edit = (change: LineChange, more?: Partial<Line>) => update((now) => changed(now, change, more));
  /** A typed quantity replaces all that was weighed before. The number of pieces doesn't tell their weight. */
  const enter = (change: Pick<LineChange, 'useQty' | 'qty'>) =>
    update((now) => {
      const next = changed(now, change);
      if (change.useQty !== undefined && isByPiece(now.working)) return next;
      return { ...next, total: next.working.itemQty, load: undefined, entries: now.entries + 1 };
    });

  return {
    setLine: (working: Line) => update((now) => ({ ...now, working, last: undefined })),
    change: {
      useQty: (useQty: number) => enter({ useQty }),
      qty: (qty: number) => enter({ qty }),
      usePrice: (usePrice?: number) => edit({ usePrice }),
      price: (price?: number) => edit({ price }),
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
    weigh: (load: number) => update((now) => ({ ...changed(now, { qty: load }), load })),
    /** Adds the new weight to the earlier quantity, once. */
    addUp: () =>
      update((now) => {
        if (now.load === undefined) return now;
        const total = sum([now.total, now.load]);
        return { ...changed(now, { qty: total }), total, load: undefined, entries: now.entries + 1 };
      }),
  };
}
