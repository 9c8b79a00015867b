import { useRequest } from '#/components/hooks/useRequest';
import type { DocumentStore } from '#/documents/documentStore';
import { type Opening, useOpening } from '#/documents/openDocument';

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
  });
  return (row) => void run(row);
}
