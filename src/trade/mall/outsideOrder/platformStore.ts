import { defineSlice } from '#/services/session/slice';
import type { PlatformStore } from '#/trade/mall/outsideOrder/omsService';

/** The store whose goods the user looked at last. Another user of the device doesn't get it. */
export const platformStoreSlice = defineSlice({
  key: 'platformStore',
  initialState: {} as { store?: PlatformStore },
  reducers: {},
  stored: true,
  reset: false,
});
