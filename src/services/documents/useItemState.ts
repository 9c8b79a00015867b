import { useState } from 'react';
import { changeLine, quantitiesProblem, rulesFor } from '#/services/documents/changeLine';
import { type LineSubject, lineOptions } from '#/services/documents/lineOptions';
import { type LineChange, startLine } from '#/services/documents/lineRules';
import type { LotRecord, OrderLine, UnitOption } from '#/services/goods/records';
import { sum } from '#/services/numbers/round';
import { useSession } from '#/services/session/session';

const findUnit = (unit: UnitOption | string, units?: UnitOption[]): UnitOption | undefined =>
  typeof unit === 'string' ? units?.find(({ label }) => label === unit) : unit;

interface Held<Line> {
  source: Line;
  working: Line;
  /** How often a quantity was entered by hand. One that the line has already was, too. */
  entries: number;
  /** What was weighed so far. */
  total: number;
  /** What was weighed before anything was counted. However many pieces that are, it weighs what it weighs. */
  weight?: number;
}

const begin = <Line extends OrderLine>(source: Line): Held<Line> => ({
  source,
  working: startLine(source),
  entries: source.itemQty ? 1 : 0,
  total: source.itemQty,
});

/**
 * A working copy of one line while its editor is open. It starts anew when the caller passes another line.
 * What follows from each change comes from the kind of document, the goods and the settings.
 */
export function useLineEdit<Line extends OrderLine>(opened: Line, subject: LineSubject<Line>) {
  const setting = useSession((state) => state.setting);
  const [held, setHeld] = useState(() => begin(opened));
  const current = held.source === opened ? held : begin(opened);
  if (current !== held) setHeld(current);
  const { working: line, entries } = current;

  const edit = (change: LineChange, more?: Partial<Line>) =>
    setHeld((now) => {
      const before = { ...now.working, ...more };
      const isWeighedFirst = !!now.weight || !before.itemUseQty;
      const weight = change.qty === undefined ? now.weight : isWeighedFirst ? change.qty : undefined;
      const keepsWeight = change.useQty && weight && !lineOptions(before, subject, setting).cascade;
      const whole = keepsWeight ? { ...change, qty: weight } : change;
      return { ...now, weight, working: changeLine(before, whole, subject, setting).line };
    });
  const enter = (change: LineChange, total = current.total) => {
    edit(change);
    setHeld((now) => ({ ...now, total, entries: now.entries + 1 }));
  };

  return {
    line,
    setLine: (working: Line) => setHeld((now) => ({ ...now, working })),
    change: {
      // Where three pieces weigh what they weigh, their number says nothing about the weight.
      useQty: (useQty: number) => (lineOptions(line, subject, setting).cascade ? enter : edit)({ useQty }),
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
    /** What `Balance` needs to weigh the line. */
    scale: { value: line.itemQty, unit: line.itemUnit, entries, onChange: (qty: number) => edit({ qty }) },
    /** Adds what lies on the scale to what was weighed before. */
    addUp: () => {
      const total = sum([current.total, line.itemQty]);
      enter({ qty: total }, total);
    },
    /** Why the line can't be kept with its quantities. */
    problem: quantitiesProblem(line, subject, opened, setting),
    /** The line as it is to be stored. */
    adjusted: () => rulesFor(line, subject, setting).adjustUseUnit(line),
  };
}
