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
    setLock: (
      { locks },
      { payload: { type, id, lock } }: PayloadAction<{ type: string; id: string; lock: boolean }>,
    ) => {
      if (!locks.has(type)) locks.set(type, { type, details: [] });
      const details = locks.get(type)?.details;
      const known = details?.find((one) => one.id === id);
      if (known) known.lock = lock;
      else details?.push({ id, lock });
    },
    deleteLock: ({ locks }, { payload }: PayloadAction<{ type: string; details: { id: string }[] }>) => {
      const held = locks.get(payload.type);
      if (!held) return;
      held.details = held.details.filter(({ id }) => !payload.details.some((released) => released.id === id));
      if (held.details.length === 0) locks.delete(payload.type);
    },
    clear: () => initialState,
  },
});

export const { setLocks, setLock, deleteLock, clear: clearLocks } = lockOrderSlice.actions;
