import { useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { Toast } from '#/components/overlay/Toast';
import { createRecord, type DocumentStore, recordChanger, useDocumentState } from '#/documents/documentStore';
import { forgetUnsaved, keepUnsaved, withUnsaved } from '#/documents/unsavedChanges';
import { isSameRecord } from '#/services/documents/changes';
import { $t } from '#/services/text/intl';

/** Stores the changes of an editor while the app is in the background, where the system may end it. */
function useStoredChanges<State extends { record: object }>(
  name: string,
  document: DocumentStore<State>,
  opened: State,
) {
  useEffect(() => {
    if (!isSameRecord(document.get().record, opened.record))
      Toast.info($t({ defaultMessage: '已恢复上次未保存的修改' }));
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'background') return;
      const { record: held } = document.get();
      // Chosen files can't be stored.
      const isChanged = !isSameRecord(held, opened.record) && isSameRecord(held, JSON.parse(JSON.stringify(held)));
      keepUnsaved([{ name, slice: document.slice as never, opened: opened.record, held, isChanged }]);
    });
    return () => {
      subscription.remove();
      forgetUnsaved(name);
    };
  }, [name, document, opened]);
}

/** The record of an editor, which asks before changes are lost. It is saved with `useDocumentSubmit`. */
export function useEditedRecord<State extends { record: object }>(begin: () => State) {
  type Edited = State['record'];
  const { name } = useRoute();
  const [opened] = useState(begin);
  const [document] = useState(() => createRecord({ ...opened, record: withUnsaved(name, opened.record) }));
  useStoredChanges(name, document, opened);
  const state = useDocumentState(document, (held) => held);
  const letGo = useKeepChanges(!isSameRecord(state.record, opened.record));
  return {
    document,
    record: state.record as Edited,
    change: recordChanger(document),
    /** After this the editor can be left without a question. */
    finish: letGo,
  };
}
