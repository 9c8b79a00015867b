import dayjs from 'dayjs';
import { type Field, mayBeStored } from '#/documents/attempt';
import type { DocumentCheck } from '#/documents/savedKind';

interface Fields<Doc> {
  number: Field<Doc, string>;
  deadline: Field<Doc, string>;
}

/**
 * A check that proposes a new deadline for an unfinished document that is saved after its own, such as on the next day.
 * That of a saved document stays, as somebody may have chosen it, and that of a try without a reply, which is repeated.
 */
export const renewsDeadline =
  <Doc>(
    { number, deadline }: Fields<Doc>,
    propose: (doc: Doc) => string | Promise<string>,
  ): DocumentCheck<Doc, unknown> =>
  async (doc) => {
    const before = deadline.get(doc);
    if (number.get(doc) || mayBeStored(doc) || !before || dayjs().isBefore(before)) return true;
    const now = await propose(doc);
    return now === before || { doc: deadline.set(doc, now), next: 'again' };
  };
