import type { PayloadAction } from '@reduxjs/toolkit';
import { defineSlice } from '#/services/session/slice';

interface NamedBranch {
  name: string;
}

/** A member's coupon. */
export interface CouponRecord {
  barcode?: string | null;
  coupon_type?: {
    name?: string | null;
    category?: string;
    discount?: number | null;
    item_coupon_discount?: number;
    random_value_flag?: boolean;
    scene_code?: number;
  } | null;
  value?: number | null;
  sale_price?: number;
  create_at?: string;
  consume_at?: string;
  avail_start?: string;
  avail_end?: string;
  detail_state?: string;
  /** The phone of the owner. */
  phone?: string;
  activity_detail?: { activity_name?: string };
  /** The branches that accept the coupon. Default: all branches. */
  branches?: NamedBranch[] | null;
  exception_branches?: NamedBranch[];
  create_user_center_branch_name?: string;
  consume_user_center_branch_name?: string;
}

const noCoupon: { order?: CouponRecord } = {};

/** The last coupon found. Signing out clears it. */
export const couponQuerySlice = defineSlice({
  key: 'couponQuery',
  initialState: noCoupon,
  reducers: {
    setCouponQueryOrder: (_, { payload }: PayloadAction<CouponRecord>) => ({ order: payload }),
    clear: () => noCoupon,
  },
});
