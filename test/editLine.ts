import { quantitiesProblem, rulesFor } from '#/services/documents/changeLine';
import { beginEdit, editsOf } from '#/services/documents/lineEdit';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { OrderLine, UnitOption } from '#/services/goods/records';
import { round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { Random } from '#test/atRandom';

type NumberEdit = 'useQty' | 'qty' | 'presentUseQty' | 'usePrice' | 'price' | 'money';

/** Opens a line in its editor, by the functions that `useLineEdit` calls. */
export function editLine<Line extends OrderLine>(opened: Line, subject: LineSubject<Line>) {
  const { setting } = getSession();
  let held = beginEdit(opened, subject);
  const { change } = editsOf(subject, setting, (step) => {
    held = step(held);
  });
  return {
    change,
    now: () => held.working,
    problem: () => quantitiesProblem(held.working, subject, opened, setting),
    /** The line to store. */
    adjusted: () => rulesFor(held.working, subject, setting).adjustUseUnit(held.working),
    /** Types a number as it is shown, digit by digit, after a wrong one. */
    type(field: NumberEdit, number = 0) {
      const text = String(round(number, 3));
      for (const typed of ['7', '', ...Array.from(text, (_, at) => text.slice(0, at + 1))])
        change[field](Number(typed));
    },
    chooseUnit(units: UnitOption[], { pick }: Random) {
      const { label } = pick(units);
      if (label !== held.working.itemUseUnit) change.unit(label, units);
    },
  };
}
