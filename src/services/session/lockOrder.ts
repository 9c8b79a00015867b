import type { PayloadAction } from '@reduxjs/toolkit';
import { defineSlice } from '#/services/session/slice';

/** The documents of one kind that this device holds locked. */
export interface HeldLocks {
  type: string;
  details: { id: string; lock: boolean }[];
}

/** Document-kind name to what is held of it. */
export type Locks = Map<string, HeldLocks>;

const initialState = { locks: new Map() as Locks };

export const lockOrderSlice = defineSlice({
  key: 'lockOrder',
  initialState,
  reducers: {
    setLocks: (_, { payload }: PayloadAction<Locks | [string, HeldLocks][]>) => ({ locks: new Map(payload) }),
    clear: () => initialState,
  },
});

export const { setLocks } = lockOrderSlice.actions;
