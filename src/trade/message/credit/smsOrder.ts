import { defineSlice } from '#/services/session/slice';

/**
 * The last order for short messages, while it may still be paid, and the company that has made it. The app may end while its
 * user pays in another one. The company's account for messages isn't kept.
 */
export const smsOrderSlice = defineSlice({
  key: 'smsOrder',
  initialState: { company: 0, uuid: '' },
  stored: true,
  reducers: {},
});
