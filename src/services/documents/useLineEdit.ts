import { useState } from 'react';
import { quantitiesProblem, rulesFor } from '#/services/documents/changeLine';
import { beginEdit, editsOf, type Start } from '#/services/documents/lineEdit';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { OrderLine } from '#/services/goods/records';
import { useSession } from '#/services/session/session';

/**
 * A working copy of one line while its editor is open. Another line from the caller starts a new copy. The kind of
 * document, the goods and the settings decide what follows from each change.
 */
export function useLineEdit<Line extends OrderLine>(opened: Line, subject: LineSubject<Line>, start?: Start) {
  const setting = useSession((state) => state.setting);
  const [held, setHeld] = useState(() => beginEdit(opened, subject, start));
  const current = held.source === opened ? held : beginEdit(opened, subject, start);
  if (current !== held) setHeld(current);
  const { working: line, entries, isPriceTyped } = current;
  const { weigh, ...edits } = editsOf(subject, setting, setHeld);

  return {
    line,
    ...edits,
    /** The props with which `Balance` weighs the line. */
    scale: { unit: line.itemUnit, entries, onChange: weigh },
    /** The user has typed a price or an amount. Prices also follow from weights, units and lots. */
    isPriceTyped,
    /** Why the line can't be kept with its quantities. */
    problem: quantitiesProblem(line, subject, opened, setting),
    /** Returns the line to store. */
    adjusted: () => rulesFor(line, subject, setting).adjustUseUnit(line),
  };
}
