import { usePreventRemove } from '@react-navigation/native';
import { type ReactNode, useSyncExternalStore } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useLoad } from '#/components/hooks/useLoad';
import { confirm } from '#/components/overlay/ask';
import { Loaded } from '#/components/page/Loaded';
import type { DocumentStore } from '#/documents/documentStore';
import { hasUnsavedChanges, type Opening, useOpening } from '#/documents/openDocument';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

interface Props<State> {
  opening: () => Opening<State>;
  /** The screen, once its document is there. */
  children: (document: DocumentStore<State>) => ReactNode;
}

/** For screens that are opened with the number of a saved document, as their parameter `id`. */
export function SavedDocument<State>({ opening, children }: Props<State>) {
  const open = useOpening();
  const latest = useLatest(opening);
  const found = useLoad(() => open(latest.current()), [open, latest]);
  return (
    <Loaded from={found}>{(document) => <KeepChanges document={document}>{children(document)}</KeepChanges>}</Loaded>
  );
}

/** Asks before a changed document is left that is kept nowhere. Stands in the document's own screen, below all others. */
export function KeepChanges<State>({ document, children }: { document: DocumentStore<State>; children?: ReactNode }) {
  const isChanged = useSyncExternalStore(document.subscribe, () => hasUnsavedChanges(document));
  usePreventRemove(isChanged, async ({ data: { action } }) => {
    // A sign-out resets the screens; and a save that has just ended leaves nothing to lose.
    const leaves =
      action.type === 'RESET' ||
      !hasUnsavedChanges(document) ||
      (await confirm($t({ defaultMessage: '有未保存数据，是否退出？' })));
    if (leaves) navigationRef.dispatch(action);
  });
  return children;
}
