import { Toast } from '#/components/overlay/Toast';
import { mayBeStored } from '#/documents/attempt';
import type { SliceOf } from '#/documents/documentStore';
import { changesIn, isSameRecord, layOver } from '#/services/documents/changes';
import { dispatch, flushState, stateOf } from '#/services/session/session';
import { toState, toStored } from '#/services/session/slice';
import { unsavedChangesSlice } from '#/services/session/unsavedChanges';
import { $t } from '#/services/text/intl';

const A_DAY = 86_400_000;

/** Changes that were typed into a saved document: the document as it was read, and as it was left. */
interface Changes<State> {
  opened: State;
  held: State;
}

type Kept = typeof unsavedChangesSlice.initialState;

const isNew = ({ at }: Kept[string]): boolean => Date.now() - at < A_DAY;

/** Replaces the kept changes of these documents. */
function replace(names: readonly string[], changes: Kept): void {
  const before = stateOf(unsavedChangesSlice);
  const others = Object.entries(before).filter(([name, kept]) => !names.includes(name) && isNew(kept));
  const now = { ...Object.fromEntries(others), ...changes };
  if (Object.keys({ ...before, ...now }).length) dispatch(unsavedChangesSlice.actions.keep(now));
}

/** Forgets the changes of a document that was saved, or that the user has left without them. */
export function forgetUnsaved(name: string): void {
  if (name in stateOf(unsavedChangesSlice)) replace([name], {});
}

/** The notes of a save that was sent don't belong to the changes: the document is read again before the next one. */
const plain = (stored: object): object =>
  JSON.parse(JSON.stringify(stored, (name, value) => (name === 'attempt' ? undefined : value)));

/** Returns the state of a document in the form for the device. */
export const forDevice = <State>(slice: SliceOf<State>, state: State): object => plain(toStored(slice, state));

/** Stores the changes of opened documents on the device, by name. Those of documents without changes are forgotten. */
export function keepUnsaved(documents: Record<string, Changes<object> | undefined>): void {
  const at = Date.now();
  const entries = Object.entries(documents).flatMap(([name, changes]) => (changes ? [[name, { at, ...changes }]] : []));
  replace(Object.keys(documents), Object.fromEntries(entries));
  // On a full device drafts need the room more.
  void flushState().catch(() => dispatch(unsavedChangesSlice.actions.keep({})));
}

/** Says that a document has the changes again that it had when the app was ended. */
export const tellRestored = (): void => void Toast.info($t({ defaultMessage: '已恢复上次未保存的修改' }));

/** Says that a document can't be changed any more, so that its changes are lost. */
export const tellDropped = (): void => void Toast.info($t({ defaultMessage: '您的修改未能保存。' }));

function keptOf(name: string): Changes<object> | undefined {
  const kept = stateOf(unsavedChangesSlice)[name];
  return kept && isNew(kept) ? kept : undefined;
}

/** Returns the changes that a document had when the app was ended. */
export function keptUnsaved<State>(name: string, slice: SliceOf<State>): Changes<State> | undefined {
  const kept = keptOf(name);
  return kept && { opened: toState(slice, kept.opened) as State, held: toState(slice, kept.held) as State };
}

/** A new record proposes the present time. */
const withoutTimes = (record: object): object =>
  JSON.parse(JSON.stringify(record, (_, value) => (/^\d{4}-\d\d-\d\d/.test(value) ? undefined : value)));

/** JSON leaves out emptied fields. */
const withEmptied = <Edited extends object>(opened: Edited, held: Edited): Edited => ({
  ...(Object.fromEntries(Object.keys(opened).map((field) => [field, undefined])) as Edited),
  ...held,
});

/**
 * Returns the state of an editor with the changes that it had when the app was ended. Where the record has changed since,
 * such as by a sale, `opened` tells the next save what the fields changed here were before. An editor without it gets the
 * record as it is now.
 */
export function withUnsaved<State extends { record: object; opened?: object }>(
  name: string,
  now: State,
  toStore: (record: State['record']) => object | false,
): State {
  const { opened, held } = (keptOf(name) ?? {}) as Partial<Changes<State>>;
  const stored = toStore(now.record);
  if (!opened || !held || !stored) return now;
  const isSame = isSameRecord(withoutTimes(opened.record), withoutTimes(stored));
  if (!isSame && !now.opened) return now;
  const moments = { opened: opened.record, held: withEmptied(opened.record, held.record), now: now.record };
  const record = layOver(moments);
  if (isSameRecord(record, now.record)) return now;
  // A save without a reply may have made the record: the next press looks for what was sent.
  if (mayBeStored(held)) return held;
  const before = changesIn(held.record, withEmptied(held.record, opened.record));
  return { ...now, record, ...(!isSame && { opened: { ...now.opened, ...before } }) };
}
