import { defineSlice } from '#/services/session/slice';

/** The time of each stored slice's last edit by its key, in milliseconds. The root reducer sets it. */
const initialState: Record<string, number> = {};

export const persistedAtSlice = defineSlice({
  key: '_persistedAt',
  name: 'persist',
  initialState,
  reducers: {},
  stored: true,
});
