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
import { userSlice } from '#/services/session/user';
import type { Work } from '#/services/session/work';

/** The slices that say who is signed in, where, with which choices, and what is under way. */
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
  persistedAtSlice,
] as const;

export type SessionState = StateOf<typeof sessionSlices>;

interface SessionStore {
  getState: () => SessionState;
  dispatch: (action: UnknownAction) => unknown;
  subscribe?: (listener: () => void) => () => void;
}

/** What keeps the state on the device. */
interface StateKeeper {
  flush: () => Promise<void>;
  owns: (key: string) => boolean;
  /** What somebody has put into the unfinished documents. */
  unfinishedWork?: () => Work[];
}

let store: SessionStore;
let keeper: StateKeeper;

/** The application hands its store over at start; the service layer never imports it. */
export function bindSession(
  applicationStore: SessionStore,
  stateKeeper: StateKeeper = { flush: async () => {}, owns: () => false },
): void {
  store = applicationStore;
  keeper = stateKeeper;
}

/** Resolves when the device holds the state as it is now, and rejects when the device refuses it. */
export const flushState = (): Promise<void> => keeper.flush();
/** Whether a storage key of the device holds a part of the state. */
export const isStateKey = (key: string): boolean => keeper.owns(key);
/** Returns the unfinished documents that a sign-out would clear. */
export const getUnfinishedWork = (): Work[] => keeper.unfinishedWork?.() ?? [];
export const followState = (listener: () => void): (() => void) => store.subscribe?.(listener) ?? (() => {});

export const getSession = (): SessionState => store.getState();
export const dispatch = (action: UnknownAction): void => void store.dispatch(action);

/** Reads the signed-in side of the store inside a component. */
export const useSession = useSelector.withTypes<SessionState>();

/** What a slice of the application's store holds. */
export const stateOf = <State>({ key }: AnySlice & { initialState: State }): State =>
  (getSession() as unknown as Record<string, State>)[key] as State;

/** Follows a part of what a slice holds. */
export const useStateOf = <State, Part>(
  slice: AnySlice & { initialState: State },
  select: (state: State) => Part,
): Part => useSelector((state: Record<string, State>) => select(state[slice.key] as State));

/** When a stamped slice last changed. */
export const getStatePersistAt = ({ key }: { key: string }): number | undefined => getSession()._persistedAt[key];
/** When a stamped slice last changed, for what is drawn: a screen that stays open follows it. */
export const useStatePersistAt = ({ key }: { key: string }): number | undefined =>
  useSession(({ _persistedAt }) => _persistedAt[key]);
