import { useRequest } from '#/components/hooks/useRequest';
import { tellFailure } from '#/components/overlay/tellFailure';
import type { DocumentStore } from '#/documents/documentStore';
import { type Opening, useOpening } from '#/documents/openDocument';
import { unsureSaves } from '#/documents/unsureSaves';
import { isUnanswered } from '#/services/http/reply';

interface Options<Row, State> {
  opening: (row: Row) => Opening<State>;
  /** Leads to the document's screen, which gets the key as its parameter `doc`. */
  show: (document: DocumentStore<State>, row: Row) => void;
}

/** For lists: opens the pressed document and says why where that fails. */
export function useOpenDocument<Row, State>({ opening, show }: Options<Row, State>): (row: Row) => void {
  const open = useOpening();
  const { run } = useRequest(async (row: Row) => ({ document: await open(opening(row)), row }), {
    onSuccess: ({ document, row }) => show(document, row),
    onError(error) {
      tellFailure(error);
      // The row is older than what a colleague has done, such as deleting the document.
      if (!isUnanswered(error)) unsureSaves.next();
    },
  });
  return (row) => void run(row);
}
