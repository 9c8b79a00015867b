import type { UnknownAction } from '@reduxjs/toolkit';
import { useSelector } from 'react-redux';
import { basicDataSlice } from '#/services/session/basicData';
import { lockOrderSlice } from '#/services/session/lockOrder';
import { loginSlice } from '#/services/session/login';
import { openTriesSlice } from '#/services/session/openTries';
import { persistedAtSlice } from '#/services/session/persistedAt';
import { preferencesSlice } from '#/services/session/preferences';
import { reportVisiableParamsSlice } from '#/services/session/reportVisiableParams';
import { settingSlice } from '#/services/session/setting';
import type { AnySlice, StateOf } from '#/services/session/slice';
import { unionUserSlice } from '#/services/session/unionUser';
import { unsavedChangesSlice } from '#/services/session/unsavedChanges';
import { userSlice } from '#/services/session/user';
import type { Work } from '#/services/session/work';

/** The slices with the signed-in user, the branch, the preferences and the running requests. */
export const sessionSlices = [
  loginSlice,
  userSlice,
  unionUserSlice,
  settingSlice,
  preferencesSlice,
  basicDataSlice,
  reportVisiableParamsSlice,
  lockOrderSlice,
  openTriesSlice,
  unsavedChangesSlice,
  persistedAtSlice,
] as const;

export type SessionState = StateOf<typeof sessionSlices>;

interface SessionStore {
  getState: () => SessionState;
  dispatch: (action: UnknownAction) => unknown;
  subscribe?: (listener: () => void) => () => void;
}

/** Stores the state on the device. */
interface StateKeeper {
  flush: () => Promise<void>;
  owns: (key: string) => boolean;
  /** Returns the contents of the unfinished documents. */
  unfinishedWork?: () => Work[];
}

let store: SessionStore;
let keeper: StateKeeper;

/** Sets the store at the start of the app. The service layer never imports it. */
export function bindSession(
  applicationStore: SessionStore,
  stateKeeper: StateKeeper = { flush: async () => {}, owns: () => false },
): void {
  store = applicationStore;
  keeper = stateKeeper;
}

/** Resolves when the device has stored the current state, and rejects when it refuses. */
export const flushState = (): Promise<void> => keeper.flush();
/** Whether a storage key of the device holds a part of the state. */
export const isStateKey = (key: string): boolean => keeper.owns(key);
/** Returns the unfinished documents that a sign-out would clear. */
export const getUnfinishedWork = (): Work[] => keeper.unfinishedWork?.() ?? [];
export const followState = (listener: () => void): (() => void) => store.subscribe?.(listener) ?? (() => {});

export const getSession = (): SessionState => store.getState();
export const dispatch = (action: UnknownAction): void => void store.dispatch(action);

/** Selects from the signed-in side of the store inside a component. */
export const useSession = useSelector.withTypes<SessionState>();

function memberOf<State>(state: object, { key }: AnySlice & { initialState: State }): State {
  if (!(key in state)) throw new Error(`The store has no slice "${key}": add it to src/app/rootReducer.ts`);
  return (state as Record<string, State>)[key]!;
}

/** Returns the state of a slice in the application's store. */
export const stateOf = <State>(slice: AnySlice & { initialState: State }): State => memberOf(getSession(), slice);

/** Selects a part of a slice's state inside a component. */
export const useStateOf = <State, Part>(
  slice: AnySlice & { initialState: State },
  select: (state: State) => Part,
): Part => useSelector((state: object) => select(memberOf(state, slice)));

/** Returns the time of a stamped slice's last change. */
export const getStatePersistAt = ({ key }: { key: string }): number | undefined => getSession()._persistedAt[key];
/** Returns the time of a stamped slice's last change inside a component, and draws it again after a change. */
export const useStatePersistAt = ({ key }: { key: string }): number | undefined =>
  useSession(({ _persistedAt }) => _persistedAt[key]);
