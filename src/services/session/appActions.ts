import { type ActionReducerMapBuilder, createAction } from '@reduxjs/toolkit';

/** The reasons of a sign-out. The numbers travel in actions and decide what is removed. */
export const LogoutReason = {
  /** Sign-out from the dealer portal, or the password was changed. */
  dealer: 0,
  branch: 1,
  account: 2,
  /** The back office no longer accepts the tokens. */
  credentials: 3,
  settings: 4,
} as const;
export type LogoutReason = (typeof LogoutReason)[keyof typeof LogoutReason];

/** "download" fetches what changed, "reload" empties the catalogue first. */
type StockTakingDownloadType = 'download' | 'reload';

export const login = createAction('app/login');
export const logout = createAction<LogoutReason>('app/logout');
export const appActive = createAction('app/active');
export const appHide = createAction('app/hide');
export const appUnmount = createAction('app/unmount');
export const downloadProduct = createAction<StockTakingDownloadType>('stock-taking/download');

/** Restores slices from the device, by their keys. */
export const restore = createAction<Record<string, unknown>>('persist/restore');

/** Replaces the state of a slice. Counts as an edit. */
export const setSlice = createAction<{ key: string; state: unknown }>('slice/set');

/** Lost credentials don't end the session: the same user continues after the next sign-in. */
export const endsSession = (reason: unknown): boolean =>
  reason === LogoutReason.dealer ||
  reason === LogoutReason.branch ||
  reason === LogoutReason.account ||
  reason === LogoutReason.settings;

/** Adds the shared reset to a slice. */
export function resetState<State>(builder: ActionReducerMapBuilder<State>, initialState: State): void {
  builder.addCase(logout, (state, { payload }) => (endsSession(payload) ? initialState : (state as State)));
}
