import { availableParallelism, loadavg } from 'node:os';
import { configure } from '@testing-library/react';
import * as React from 'react';
import { setTransport } from '#/services/http/wire';
import { lookupIn, setLookup } from '#/services/text/intl';
import { refusedRights } from '#backoffice/area';
import { refusedFields } from '#backoffice/fields';
import { ahead, moveDates } from '#test/day';
import { pageText } from '#test/pageText';

moveDates(ahead);

/** How many programs wait for each processor. On a busy machine everything takes longer. */
const crowd = loadavg()[0]! / availableParallelism();

/** A few lines in place of the whole page. */
function elementError(message: string | null, container: Element): Error {
  const [reason] = (message ?? '').split(/\n\n(?:Here are|Ignored nodes|The page shows)/);
  const error = new Error(`${reason}\n\nThe page shows:\n${pageText(container)}`);
  error.name = 'TestingLibraryElementError';
  Error.captureStackTrace(error, elementError);
  return error;
}

configure({ asyncUtilTimeout: 5000 * (1 + crowd), getElementError: elementError });

/**
 * React records a stack trace for up to ten thousand elements a second, to say in its warnings where an element was made.
 * Without them, tests of whole screens take a sixth less time.
 */
const { __CLIENT_INTERNALS_DO_NOT_USE_OR_WARN_USERS_THEY_CANNOT_UPGRADE: notes } = React as unknown as Record<
  string,
  object
>;
if (notes)
  Object.defineProperty(notes, 'recentlyCreatedOwnerStacks', { get: () => Number.POSITIVE_INFINITY, set() {} });

// Tests of the server run without a page.
if (typeof window !== 'undefined') {
  require('#test/computedStyle');
  // Browsers take the time of an event from this clock, which tests move on.
  Object.defineProperty(Event.prototype, 'timeStamp', { get: () => performance.now() });
}

/** jsdom measures nothing, so nothing ever changes its size either. */
class NoResizes implements ResizeObserver {
  observe(): void {}
  unobserve(): void {}
  disconnect(): void {}
}
globalThis.ResizeObserver ??= NoResizes;

// A test that forgets to answer a request must not reach the network.
setTransport(async ({ method, url }) => {
  throw new Error(`no answer for ${method} ${url}`);
});

// A misspelt field or filter fails its test, also where the screen has swallowed the refusal.
afterEach(() => expect(refusedFields.splice(0)).toEqual([]));
// So does a request that the user may not make: the app has to know before.
afterEach(() => expect(refusedRights.splice(0)).toEqual([]));

// A text that stands in no text element ends the app on a phone, where a browser only complains.
const complain = console.error;
console.error = (...messages: unknown[]) => {
  if (String(messages[0]).startsWith('Unexpected text node')) throw new Error(String(messages[0]));
  complain(...messages);
};

// Texts read as they do in the app, also where no provider is drawn.
setLookup(lookupIn());

// Nobody listens, and a player would complain about files that are not there.
jest.mock('#/devices/sound/playSound', () => ({ playSound: async () => {} }));

// The catalogue for counting offline, without the browser's SQLite.
jest.mock('#/trade/stock/count/openDatabase', () => jest.requireActual('#test/sqlite'));

// Screens are loaded when a test opens them, and no sooner.
jest.mock('#/app/fetchAhead', () => ({ fetchAhead: async () => {}, fetchScreen: () => {} }));
