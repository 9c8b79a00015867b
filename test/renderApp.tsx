import AsyncStorage from '@react-native-async-storage/async-storage';
import { render, waitFor } from '@testing-library/react';
import { App } from '#/app/App';
import { startAt } from '#/app/Navigator';
import { startApp } from '#/app/startApp';
import { setRequestsUrl } from '#/services/http/httpClient';
import { setTransport } from '#/services/http/wire';
import { navigationRef } from '#/services/rootNavigation';
import type { SessionState } from '#/services/session/session';
import { type RootState, restore } from '#/store/rootReducer';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';

interface Options {
  /** Fields of the signed-in user that matter to the test. */
  user?: Partial<SessionState['user']>;
  /** Slices of the state, each laid over what a signed-in user has. */
  state?: { [Key in keyof RootState]?: Partial<RootState[Key]> };
  /** What the screen is opened with. */
  params?: object;
  backOffice?: BackOffice;
}

/**
 * Draws a screen in the real navigator and store, against a back office of its own, for a signed-in user.
 * `home` lies below, so the screen can be left.
 */
export async function renderApp(
  route: string,
  { user, state = {}, params, backOffice = createBackOffice() }: Options = {},
) {
  await AsyncStorage.clear();
  setTransport(backOffice.handle);
  const session = await backOffice.signIn();
  startAt({ index: 1, routes: [{ name: 'homepage/index' }, { name: route, params }] });

  const app = startApp();
  await app.persistor.restored;
  const signedIn: Partial<RootState> = { ...session, user: { ...session.user, ...user } };
  const before = app.store.getState();
  const laidOver = Object.entries(state).map(([key, fields]) => {
    const slice = { ...before[key as keyof RootState], ...signedIn[key as keyof RootState] };
    return [key, { ...slice, ...fields }];
  });
  app.store.dispatch(restore({ ...signedIn, ...Object.fromEntries(laidOver) }));
  setRequestsUrl({ gateway: backOffice.url });

  const screen = render(<App {...app} />);
  await waitFor(() => expect(navigationRef.isReady()).toBe(true));
  return { ...screen, store: app.store, backOffice, requests: backOffice.requests };
}
