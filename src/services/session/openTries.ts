import type { PayloadAction } from '@reduxjs/toolkit';
import { defineSlice } from '#/services/session/slice';

/** What is kept of a request until its reply comes. */
export interface OpenTry {
  /** When it left the device, or when its reply was given up, by the time of the service. */
  at: number;
}

/** What was begun before a holiday is finished after it: what is done by then must not be done again. */
const MONTH = 30 * 86_400_000;

/** Requests without a reply, by what they have asked for. Nobody may ask for the same twice because an app has ended. */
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
