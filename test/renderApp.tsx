import { render, waitFor } from '@testing-library/react';
import { App } from '#/app/App';
import { navigationRef } from '#/services/navigation/rootNavigation';
import { type AppOptions, signedInApp } from '#test/signedInApp';

/**
 * Draws a screen in the real navigator and store, for a signed-in user and with a back office of its own. `requests`
 * are those of the screen.
 */
export async function renderApp(route: string, options?: AppOptions) {
  const { app, backOffice } = await signedInApp(route, options);
  const screen = render(<App {...app} />);
  // Turns off React's warning about changes outside of `act`, as the app also changes when replies arrive.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
  await waitFor(() => expect(navigationRef.isReady()).toBe(true), { timeout: 60_000 });
  return { ...screen, store: app.store, backOffice, requests: backOffice.requests };
}
