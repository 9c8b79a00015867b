import { defineSlice } from '#/services/session/slice';

/** The last order for short messages, while it may still be paid. The app may end while its user pays in another one. */
export const smsOrderSlice = defineSlice({
  key: 'smsOrder',
  initialState: { slug: '', uuid: '' },
  stored: true,
  reducers: {},
});
