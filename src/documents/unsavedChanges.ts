import type { SliceOf } from '#/documents/documentStore';
import { isSameRecord, layOver } from '#/services/documents/changes';
import { dispatch, flushState, stateOf } from '#/services/session/session';
import { toState, toStored } from '#/services/session/slice';
import { unsavedChangesSlice } from '#/services/session/unsavedChanges';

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

interface Left extends Changes<unknown> {
  name: string;
  slice: SliceOf<never>;
  isChanged: boolean;
}

/** Stores the changes of the opened documents on the device. */
export function keepUnsaved(documents: readonly Left[]): void {
  const changed = documents.filter(({ isChanged }) => isChanged);
  const entries = changed.map(({ name, slice, opened, held }) => [
    name,
    { at: Date.now(), opened: plain(toStored(slice, opened)), held: plain(toStored(slice, held)) },
  ]);
  replace(
    documents.map(({ name }) => name),
    Object.fromEntries(entries),
  );
  // On a full device drafts need the room more.
  void flushState().catch(() => dispatch(unsavedChangesSlice.actions.keep({})));
}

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

/**
 * Returns the record of an editor with the changes that it had when the app was ended. A record that somebody else has
 * changed since is returned as it is.
 */
export function withUnsaved<Edited extends object>(name: string, now: Edited): Edited {
  const { opened, held } = (keptOf(name) ?? {}) as Partial<Changes<Edited>>;
  if (!opened || !held || !isSameRecord(withoutTimes(opened), withoutTimes(now))) return now;
  return layOver({ opened, held, now });
}
