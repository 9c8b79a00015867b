import { useState } from 'react';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { createRecord, recordChanger, useDocumentState } from '#/documents/documentStore';
import { isSameRecord } from '#/services/documents/changes';

/** The record of an editor, which asks before changes are lost. It is saved with `useDocumentSubmit`. */
export function useEditedRecord<State extends { record: object }>(begin: () => State) {
  type Edited = State['record'];
  const [opened] = useState(begin);
  const [document] = useState(() => createRecord(opened));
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
