import type { PayloadAction } from '@reduxjs/toolkit';
import { defineSlice } from '#/services/session/slice';

/** The note of a request that is stored until its reply comes. */
export interface OpenTry {
  /** The time when the request was sent, or when its reply was given up, by the clock of the service. */
  at: number;
}

/** How long open requests are kept: one from before a holiday may be continued after it. */
const MONTH = 30 * 86_400_000;

/**
 * Requests without a reply, by name. They are stored, so that a restart of the app doesn't lead to a second request.
 */
export const openTriesSlice = defineSlice({
  key: 'openTries',
  initialState: {} as Record<string, OpenTry>,
  reducers: {
    note(tries, { payload: [name, note] }: PayloadAction<[name: string, note: OpenTry | undefined]>) {
      if (note) tries[name] = note;
      else delete tries[name];
      for (const [other, { at }] of Object.entries(tries)) if (note && at < note.at - MONTH) delete tries[other];
    },
  },
  stored: true,
  reset: false,
});
