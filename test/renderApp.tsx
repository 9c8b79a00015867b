import { render, waitFor } from '@testing-library/react';
import { App } from '#/app/App';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { type AppOptions, signedInApp } from '#test/signedInApp';

/**
 * Draws a screen in the real navigator and store, against a back office of its own, for a signed-in user.
 * `requests` are those that the screen has sent.
 */
export async function renderApp(route: string, options?: AppOptions) {
  const { app, backOffice } = await signedInApp(route, options);
  const screen = render(<App {...app} />);
  // The app changes by itself as well, when answers arrive; nobody has to announce that.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
  await waitFor(() => expect(navigationRef.isReady()).toBe(true), { timeout: 60_000 });
  return { ...screen, store: app.store, backOffice, requests: backOffice.requests };
}
