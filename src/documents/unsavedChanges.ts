import type { SliceOf } from '#/documents/documentStore';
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

/** Returns the changes that a document had when the app was ended. */
export function keptUnsaved<State>(name: string, slice: SliceOf<State>): Changes<State> | undefined {
  const kept = stateOf(unsavedChangesSlice)[name];
  if (!kept || !isNew(kept)) return undefined;
  return { opened: toState(slice, kept.opened) as State, held: toState(slice, kept.held) as State };
}
