import { availableParallelism, loadavg } from 'node:os';
import { configure } from '@testing-library/react';
import * as React from 'react';
import { setTransport } from '#/services/http/wire';
import { lookupIn, setLookup } from '#/services/text/intl';
import { refusedRights } from '#backoffice/area';
import { moveDates } from '#backoffice/clock';
import { refusedFields } from '#backoffice/fields';
import { ahead } from '#test/day';
import { pageText } from '#test/pageText';

moveDates(ahead);

/** The number of programs for each processor. Tests take longer on a busy machine. */
const crowd = loadavg()[0]! / availableParallelism();

/** Shortens the error, which would contain the whole page. */
function elementError(message: string | null, container: Element): Error {
  const [reason] = (message ?? '').split(/\n\n(?:Here are|Ignored nodes|The page shows)/);
  const error = new Error(`${reason}\n\nThe page shows:\n${pageText(container)}`);
  error.name = 'TestingLibraryElementError';
  Error.captureStackTrace(error, elementError);
  return error;
}

configure({ asyncUtilTimeout: 5000 * (1 + crowd), getElementError: elementError });

/**
 * React records stack traces for its warnings, for up to ten thousand elements a second. Without them tests of whole
 * screens take a sixth less time.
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
  // Events get their time from this clock, which tests move on.
  Object.defineProperty(Event.prototype, 'timeStamp', { get: () => performance.now() });
}

/** jsdom measures nothing, so sizes never change. */
class NoResizes implements ResizeObserver {
  observe(): void {}
  unobserve(): void {}
  disconnect(): void {}
}
globalThis.ResizeObserver ??= NoResizes;

// Requests without an answer must not reach the network.
setTransport(async ({ method, url }) => {
  throw new Error(`no answer for ${method} ${url}`);
});

// A misspelt field or filter fails its test, even if the screen ignores the refusal.
afterEach(() => expect(refusedFields.splice(0)).toEqual([]));
// So does a request without the right to it, as the app has to check first.
afterEach(() => expect(refusedRights.splice(0)).toEqual([]));

// Text outside of a text element crashes the app on a phone, while browsers only warn.
const complain = console.error;
console.error = (...messages: unknown[]) => {
  if (String(messages[0]).startsWith('Unexpected text node')) throw new Error(String(messages[0]));
  complain(...messages);
};

// Uses the app's texts without a provider.
setLookup(lookupIn());

// Tests have no sound files.
jest.mock('#/devices/sound/playSound', () => ({ playSound: async () => {} }));

// Replaces the browser's SQLite for the offline catalogue.
jest.mock('#/trade/stock/count/openDatabase', () => jest.requireActual('#test/sqlite'));

// Loads screens only when a test opens them.
jest.mock('#/app/fetchAhead', () => ({ fetchAhead: async () => {}, fetchScreen: () => {} }));
