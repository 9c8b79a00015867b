import type { ReactNode } from 'react';
import { Spin } from '#/components/page/Spin';
import type { TakenOut } from '#/documents/takeOut';
import { useTakenOut } from '#/documents/useTakenOut';

interface Props<Document> {
  open: () => Promise<TakenOut<Document>>;
  /** The screen, once its document is there. */
  children: (document: Document) => ReactNode;
}

/** For screens that are opened with the number of a saved document. The document is theirs until they are left. */
export function SavedDocument<Document>({ open, children }: Props<Document>) {
  const { keep } = useTakenOut();
  return Spin.useSpin({ request: () => keep(open()), render: children });
}
