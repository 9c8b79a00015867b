import { defineSlice } from '#/services/session/slice';

/** Store key to the time of that slice's last edit, in milliseconds. The root reducer notes it. */
const initialState: Record<string, number> = {};

export const persistedAtSlice = defineSlice({
  key: '_persistedAt',
  name: 'persist',
  initialState,
  reducers: {},
  stored: true,
});
