import type { UnknownAction } from '@reduxjs/toolkit';
import { createContext, useContext, useSyncExternalStore } from 'react';
import { createFollowers } from '#/services/platform/followers';
import { setSlice } from '#/services/session/appActions';
import { dispatch, followState, stateOf } from '#/services/session/session';
import type { AnySlice } from '#/services/session/slice';

export type SliceOf<State> = AnySlice & { initialState: State };

/**
 * A document that is being worked on: the unfinished one of its kind, which lies in the application's store and on the
 * device, or a saved one that was opened and has a store of its own. Screens work on both in the same way.
 */
export interface DocumentStore<State> {
  readonly slice: SliceOf<State>;
  /** Names an opened document in the parameters of its screens. The unfinished document has no key. */
  readonly key?: string;
  get: () => State;
  /** Replaces the state. */
  set: (state: State) => void;
  /** Changes the document by an action of its slice. */
  dispatch: (action: UnknownAction) => void;
  subscribe: (listener: () => void) => () => void;
}

const drafts = new Map<AnySlice, DocumentStore<never>>();

/** The unfinished document of a kind. */
export function draftOf<State>(slice: SliceOf<State>): DocumentStore<State> {
  let draft = drafts.get(slice) as DocumentStore<State> | undefined;
  if (!draft) {
    draft = {
      slice,
      get: () => stateOf(slice),
      set: (state) => dispatch(setSlice({ key: slice.key, state })),
      dispatch,
      subscribe: followState,
    };
    drafts.set(slice, draft as never);
  }
  return draft;
}

/** Returns a document with a store of its own. Its changes don't reach the application's store or the device. */
export function createDocument<State>(slice: SliceOf<State>, key: string, state: State): DocumentStore<State> {
  let current = state;
  const { follow, tell } = createFollowers();
  const set = (next: State) => {
    if (next === current) return;
    current = next;
    tell();
  };
  return {
    slice,
    key,
    get: () => current,
    set,
    dispatch: (action) => set(slice.reducer(current, action) as State),
    subscribe: follow,
  };
}

/** A record that lives as long as its editor: `const [record] = useState(() => createRecord({ dashboard }))`. */
export const createRecord = <State>(state: State): DocumentStore<State> =>
  createDocument(
    { key: 'record', initialState: state, reducer: (held = state) => held, stored: false, stamped: false },
    'record',
    state,
  );

/** Changes the record of a document, as forms do. */
export const recordChanger =
  <State extends { record: object }>({ get, set }: DocumentStore<State>) =>
  (update: (record: State['record']) => State['record']): void =>
    set({ ...get(), record: update(get().record) });

/** Collects the unfinished documents that a screen reads, for `DraftFence`. */
export const ShownDrafts = createContext<Set<SliceOf<unknown>> | undefined>(undefined);

/** Follows a part of a document. `select` returns the same value for the same state. */
export function useDocumentState<State, Part>(document: DocumentStore<State>, select: (state: State) => Part): Part {
  const drafts = useContext(ShownDrafts);
  if (document.key === undefined && document.slice.work) drafts?.add(document.slice);
  return useSyncExternalStore(document.subscribe, () => select(document.get()));
}
