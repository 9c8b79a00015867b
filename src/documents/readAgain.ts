import type { DocumentCheck } from '#/documents/saveDocument';
import { layOver, type Parts } from '#/services/documents/changes';

/**
 * A check for records that others may change, too. It reads the record again, and what goes out is that with the changes
 * made here. `read` resolves to nothing for one that is new; when it fails, nothing is sent.
 */
export const readAgain =
  <Edited extends { record: object; opened: object }>(
    read: (edited: Edited) => Promise<Edited['record'] | undefined>,
    parts?: Parts<Edited['record']>,
  ): DocumentCheck<Edited, unknown> =>
  async (edited) => {
    const { opened, record: held } = edited;
    const now = await read(edited);
    return now ? { doc: { ...edited, record: layOver({ opened, held, now }, parts) }, next: 'goOn' } : undefined;
  };
