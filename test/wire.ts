import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { setTransport, type WireRequest } from '#/services/http/wire';
import { bindSession, type SessionState, sessionSlices } from '#/services/session/session';
import type { AnySlice } from '#/services/session/slice';
import { lookupIn, setLookup } from '#/services/text/intl';

/** Uses the Chinese texts, for tests without a screen. */
export const speakChinese = (): void => setLookup(lookupIn());

/** Binds a session with some `drafts`, but without the rest of the application. `filled` sets some of its fields. */
export function bindPlainSession(
  filled: { [Key in keyof SessionState]?: Partial<SessionState[Key]> } = {},
  drafts: readonly AnySlice[] = [],
) {
  const state = sessionSlices.map(({ key, initialState }) => [key, { ...initialState, ...filled[key] }]);
  const store = configureStore({
    reducer: combineReducers(
      Object.fromEntries([...sessionSlices, ...drafts].map(({ key, reducer }) => [key, reducer])),
    ),
    preloadedState: Object.fromEntries(state),
    middleware: () => [] as never,
  });
  const session = store as unknown as Parameters<typeof bindSession>[0];
  bindSession(session);
  return session;
}

export interface WireAnswer {
  status?: number;
  body?: unknown;
}

/** Answers all further requests, and returns them. */
export function answerWith(answer: (request: WireRequest) => WireAnswer | Promise<WireAnswer>): WireRequest[] {
  const requests: WireRequest[] = [];
  setTransport(async (request) => {
    requests.push(request);
    const { status = 200, body = { code: 0 } } = await answer(request);
    return { status, headers: {}, text: typeof body === 'string' ? body : JSON.stringify(body) };
  });
  return requests;
}
