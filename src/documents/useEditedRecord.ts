import { useRoute } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { markOf } from '#/documents/attempt';
import { createRecord, recordChanger, useDocumentState } from '#/documents/documentStore';
import { forgetUnsaved, keepUnsaved, tellRestored, withUnsaved } from '#/documents/unsavedChanges';
import { isSameRecord } from '#/services/documents/changes';

const asItIs = <Stored>(record: Stored): Stored => record;
const copyOf = <Stored>(value: Stored): Stored => JSON.parse(JSON.stringify(value));

/**
 * The record of an editor, which asks before changes are lost. It is saved with `useDocumentSubmit`. The device stores
 * the changes while the app is in the background, where the system may end it.
 */
export function useEditedRecord<State extends { record: object; opened?: object }>(
  begin: () => State,
  /** Returns the record for the device, without passwords, or false where nothing may be stored or restored. */
  toStore: (record: State['record']) => State['record'] | false = asItIs,
) {
  type Edited = State['record'];
  const { name: route, params } = useRoute();
  // Some records, such as a stock, don't say whose they are.
  const [name] = useState(() => `${route}/${markOf(params)}`);
  const [opened] = useState(begin);
  const [begun] = useState(() => withUnsaved(name, opened, toStore));
  const [document] = useState(() => createRecord(begun));
  const isFinished = useRef(false);
  useEffect(() => {
    if (begun !== opened) tellRestored();
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'background') return;
      const held = document.get();
      // Restored changes were typed over earlier values, which only the document's `opened` holds.
      const before = toStore(held.opened ?? opened.record);
      const record = toStore(held.record);
      // Chosen files can't be stored.
      const isStorable = !!record && isSameRecord(record, copyOf(record));
      const isChanged = !isFinished.current && isStorable && !isSameRecord(record, before);
      const changes = { opened: { record: before }, held: { ...held, record } };
      keepUnsaved({ [name]: isChanged ? copyOf(changes) : undefined });
    });
    return () => {
      subscription.remove();
      forgetUnsaved(name);
    };
  }, [name, document, opened, begun, toStore]);
  const state = useDocumentState(document, (held) => held);
  const letGo = useKeepChanges(!isSameRecord(state.record, opened.record));
  return {
    document,
    record: state.record as Edited,
    change: recordChanger(document),
    /** After this the editor can be left without a question. */
    finish() {
      isFinished.current = true;
      letGo();
    },
  };
}
