import { type ReactNode, useSyncExternalStore } from 'react';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useLatest } from '#/components/hooks/useLatest';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import type { DocumentStore } from '#/documents/documentStore';
import { hasUnsavedChanges, type Opening, storedState, useOpening } from '#/documents/openDocument';

interface Props<State> {
  opening: () => Opening<State>;
  /** The screen, once its document is there. */
  children: (document: DocumentStore<State>) => ReactNode;
}

/** For screens that are opened with the number of a saved document, as their parameter `id`. */
export const SavedDocument = <State,>({ opening, children }: Props<State>) => (
  <OpenedDocument opening={opening}>
    {(document) => <KeepChanges document={document}>{children(document)}</KeepChanges>}
  </OpenedDocument>
);

/** Opens a saved document for a `RecordEditor`, which keeps changes by itself. */
export function OpenedDocument<State>({ opening, children }: Props<State>) {
  const open = useOpening();
  const latest = useLatest(opening);
  const found = useLoad(() => open(latest.current()), [open, latest]);
  return <Loaded from={found}>{children}</Loaded>;
}

/** Asks before an opened document with unsaved changes is left. Stands in its own screen, below all others. */
export function KeepChanges<State>({ document, children }: { document: DocumentStore<State>; children?: ReactNode }) {
  const isChanged = useSyncExternalStore(document.subscribe, () => hasUnsavedChanges(document));
  useKeepChanges(
    isChanged,
    () => hasUnsavedChanges(document),
    // The document stays open where a screen below names the same number.
    () => document.set(storedState(document)),
  );
  return children;
}
