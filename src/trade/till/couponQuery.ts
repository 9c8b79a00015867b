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
    category?: string | null;
    discount?: number | null;
    item_coupon_discount?: number | null;
    random_value_flag?: boolean | null;
    scene_code?: number | null;
  } | null;
  value?: number | null;
  sale_price?: number | null;
  create_at?: string | null;
  consume_at?: string | null;
  avail_start?: string | null;
  avail_end?: string | null;
  detail_state?: string | null;
  /** Who it belongs to. */
  phone?: string | null;
  activity_detail?: { activity_name?: string } | null;
  /** Where it may be used; everywhere unless given. */
  branches?: NamedBranch[] | null;
  exception_branches?: NamedBranch[] | null;
  create_user_center_branch_name?: string | null;
  consume_user_center_branch_name?: string | null;
}

const noCoupon: { order?: CouponRecord } = {};

/** The coupon that was looked up last. It is gone after a sign-out. */
export const couponQuerySlice = defineSlice({
  key: 'couponQuery',
  initialState: noCoupon,
  reducers: {
    setCouponQueryOrder: (_, { payload }: PayloadAction<CouponRecord>) => ({ order: payload }),
    clear: () => noCoupon,
  },
});
