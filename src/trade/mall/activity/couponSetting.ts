import { pickFrom } from '#/components/picker/pickFrom';
import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';

/** Coupons that an activity gives. */
export interface CouponSetting {
  /** The id of the type of coupon. */
  id?: number;
  name?: string;
  amount: number;
  /** Valid between two days, or for some days after its issue. */
  time_type?: 'day_time' | 'period';
  /** "YYYY-MM-DD" */
  effective_start?: string;
  effective_end?: string;
  /** Days from the issue until the coupon is valid. */
  start_days?: number;
  /** Days for which the coupon is valid. */
  days?: number | null;
}

export const MOST_COUPONS = 10;
export const newCoupon: CouponSetting = { amount: 1, time_type: 'day_time', days: 1, start_days: 0 };

/** Adds a default period to a coupon with two days, in case the user changes to it. */
export const openCoupon = (coupon: CouponSetting): CouponSetting =>
  coupon.effective_start && coupon.effective_end
    ? { ...newCoupon, ...coupon, time_type: 'day_time' }
    : { ...coupon, time_type: 'period' };

/** Leaves out the fields of the way that isn't chosen. */
export function storedCoupon(coupon: CouponSetting): CouponSetting {
  const { effective_start, effective_end, start_days, days, ...rest } = coupon;
  return rest.time_type === 'day_time' ? { ...rest, effective_start, effective_end } : { ...rest, start_days, days };
}

const problemOf = ({ id, name, time_type, effective_start, effective_end }: CouponSetting): string | undefined => {
  if (!id || !name) return $t({ defaultMessage: '请选择优惠券' });
  if (time_type !== 'day_time') return undefined;
  if (!effective_start || !effective_end) return $t({ defaultMessage: '请选择优惠券可使用时间' });
  return effective_start > effective_end ? $t({ defaultMessage: '开始日期不能晚于结束日期' }) : undefined;
};

/** Returns the fault of the last wrong coupon. */
export const couponProblem = (coupons: readonly CouponSetting[]): string | undefined =>
  coupons.map(problemOf).findLast(Boolean);

/** Returns a text such as "满50减5×2", also for presents. */
export const giftsText = (gifts: readonly Pick<CouponSetting, 'name' | 'amount'>[] | null | undefined): string =>
  (gifts ?? []).map(({ name, amount }) => joined('×', name, amount)).join($t({ defaultMessage: '，' }));

/** Opens the coupons of an activity. Each kind of activity has a route of its own for them. */
export const editCoupons = async (
  route: RouteName,
  item: readonly CouponSetting[] | null | undefined,
  disabled: boolean,
): Promise<CouponSetting[] | undefined> =>
  (await pickFrom<[CouponSetting[]]>(route, { item: item ?? [], disabled }))?.[0];
