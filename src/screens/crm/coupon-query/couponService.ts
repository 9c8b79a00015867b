import { memberCenter } from '#/trade/report/memberCalls';
import type { CouponRecord } from '#/trade/till/couponQuery';

export const couponReadByBarcode = memberCenter.get<CouponRecord | undefined, { barcode: string }>(
  'coupon.readbybarcode',
);
