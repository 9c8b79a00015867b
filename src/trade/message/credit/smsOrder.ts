import { defineSlice } from '#/services/session/slice';

/**
 * The last order for short messages while it may still be paid, with its company. It is stored, as the app may end
 * while the user pays in another one. The company's account isn't stored.
 */
export const smsOrderSlice = defineSlice({
  key: 'smsOrder',
  initialState: { company: 0, uuid: '' },
  stored: true,
  reducers: {},
});
