import type { Countable } from '#/documents/takenUpAgain';
import type { LineSubject } from '#/services/documents/lineOptions';
import { useLineEdit } from '#/services/documents/useLineEdit';
import type { ArrivingGoods } from '#/trade/receiving/arrivingGoods';

/** The working copy of a received line while its editor is open. */
export function useArrivingLine<Line extends Countable>(
  { subject }: ArrivingGoods<Line>,
  opened: Line,
  about: Pick<LineSubject, 'goods' | 'isLotLine'>,
) {
  const edit = useLineEdit(opened, { ...subject, ...about }, { isExpected: opened.isCounted === false });
  const { line, scale } = edit;
  /** A date or a remark isn't a count, but a typed 0 is. */
  const isCounted = !!(opened.isCounted || line.itemQty || line.itemPresentQty || scale.entries > 0);
  return { ...edit, isCounted };
}
