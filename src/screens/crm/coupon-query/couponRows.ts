import dayjs from 'dayjs';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import type { CouponRecord } from '#/trade/till/couponQuery';

const types = (): Record<string, string> => ({
  MONEY: $t({ defaultMessage: '面值券' }),
  ITEM: $t({ defaultMessage: '商品券' }),
  DEPOSIT: $t({ defaultMessage: '储值券' }),
  DISCOUNT: $t({ defaultMessage: '折扣券' }),
  FEE: $t({ defaultMessage: '运费券' }),
  RANDOM_MONEY: $t({ defaultMessage: '随机面值券' }),
});

const states = (): Record<string, string> => ({
  NOT_YET: $t({ defaultMessage: '未生效' }),
  IN_TIME: $t({ defaultMessage: '可使用' }),
  CONSUME: $t({ defaultMessage: '已使用' }),
  EXPIRED: $t({ defaultMessage: '已过期' }),
  INVALID: $t({ defaultMessage: '已作废' }),
});

const scenes = (): Record<string, string> => ({
  1: $t({ defaultMessage: '线上商城' }),
  2: $t({ defaultMessage: '线下门店' }),
  3: $t({ defaultMessage: '线上商城、线下门店' }),
});

const labelOf = (labels: Record<string, string>, key: string | number | null | undefined): string =>
  labels[key ?? ''] ?? '';

const kindOf = ({ coupon_type }: CouponRecord): string =>
  labelOf(types(), coupon_type?.random_value_flag ? 'RANDOM_MONEY' : coupon_type?.category);

/** Returns the value of a coupon: money, or a discount. */
function worthOf({ barcode, value, coupon_type }: CouponRecord): string {
  const { category, discount, item_coupon_discount } = coupon_type ?? {};
  if (!barcode) return '';
  if (category === 'DISCOUNT') return String(discount || '');
  if (category === 'ITEM' && item_coupon_discount) return String(item_coupon_discount);
  return String(formatNumberWithCommas(value ?? 0));
}

/** Returns the period of validity. A missing end stays open. */
function validityOf({ avail_start, avail_end }: CouponRecord): string {
  const day = (time: string | null | undefined) => (time ? dayjs(time).format('YYYY-MM-DD') : '--');
  return avail_start || avail_end ? `${day(avail_start)} - ${day(avail_end)}` : '';
}

/** Returns the branches that accept the coupon. */
export function usableBranches({ branches, exception_branches }: CouponRecord): string {
  const names = (list: CouponRecord['branches']) => (list ?? []).map(({ name }) => name).join();
  if (branches?.length) return names(branches);
  const all = $t({ defaultMessage: '全部门店' });
  return exception_branches?.length
    ? `${all}${$t({ defaultMessage: '(除{names})' }, { names: names(exception_branches) })}`
    : all;
}

type Row = [title: string, text: string | null | undefined];

/** Returns the facts of a coupon, above and below the row with its branches. */
export const couponRows = (coupon: CouponRecord): { above: Row[]; below: Row[] } => ({
  above: [
    [$t({ defaultMessage: '优惠券名称' }), coupon.coupon_type?.name],
    [$t({ defaultMessage: '优惠券种类' }), kindOf(coupon)],
    [$t({ defaultMessage: '券面值/折扣率' }), worthOf(coupon)],
    [$t({ defaultMessage: '券售价' }), typeof coupon.sale_price === 'number' ? coupon.sale_price.toFixed(2) : ''],
    [$t({ defaultMessage: '发放时间' }), coupon.create_at],
    [$t({ defaultMessage: '核销时间' }), coupon.consume_at],
    [$t({ defaultMessage: '券有效期' }), validityOf(coupon)],
    [$t({ defaultMessage: '券状态' }), labelOf(states(), coupon.detail_state)],
    [$t({ defaultMessage: '绑定身份' }), coupon.phone],
    [$t({ defaultMessage: '应用渠道' }), labelOf(scenes(), coupon.coupon_type?.scene_code)],
    [$t({ defaultMessage: '营销活动名称' }), coupon.activity_detail?.activity_name],
  ],
  below: [
    [$t({ defaultMessage: '发券门店' }), coupon.create_user_center_branch_name],
    [$t({ defaultMessage: '核销门店' }), coupon.consume_user_center_branch_name],
  ],
});
