import type { PayloadAction } from '@reduxjs/toolkit';
import { defineSlice } from '#/services/session/slice';

const noCoupon: { order?: object } = {};

/** The coupon that was looked up last. */
export const couponQuerySlice = defineSlice({
  key: 'couponQuery',
  initialState: noCoupon,
  reducers: {
    setCouponQueryOrder: (_, { payload }: PayloadAction<object>) => ({ order: payload }),
    clear: () => noCoupon,
  },
});
