import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { Promotion, PromotionLine, Repeated } from '#/trade/till/promotion/promotion';
import {
  bracketedNames,
  categoryProblem,
  goodsProblem,
  membersProblem,
  periodProblem,
  pricesProblem,
  rateProblem,
} from '#/trade/till/promotion/promotionChecks';

export type ActivityType = 'SINGLE_PRICE' | 'SINGLE_DISCOUNT' | 'CATEGORY_DISCOUNT' | 'WHOLE_DISCOUNT';

export interface ActivityLine extends PromotionLine {
  /** Absent for goods without a sale price until the user types one. */
  specialPrice?: number;
  memberSpecialPrice?: number;
  /** The largest number of pieces on one bill; 0 means no limit. */
  billLimit?: number;
  transferPrice?: number;
  cost?: number;
}

export interface TillActivity extends Promotion<ActivityLine>, Repeated {
  type: ActivityType;
  disablePayDiscount: boolean;
  totalLimit: number;
  /** Lines have separate prices for members. */
  memberSpecialPrice: boolean;
  /** Absent in older promotions. */
  commonConfig: { specialPriceWithDiscountCoupon?: boolean } | undefined;
}

export const isForSingleGoods = ({ type }: TillActivity): boolean =>
  type === 'SINGLE_PRICE' || type === 'SINGLE_DISCOUNT';
/** Returns whether each line has its own price. Otherwise all lines share one rate. */
export const hasPrices = ({ type }: TillActivity): boolean => type === 'SINGLE_PRICE';

function memberPriceProblem({ memberSpecialPrice, details }: TillActivity): string | undefined {
  if (!memberSpecialPrice) return undefined;
  const missing = details.filter((line) => typeof line.memberSpecialPrice !== 'number');
  if (missing.length)
    return $t({ defaultMessage: '商品明细中{names}未设置会员特价' }, { names: bracketedNames(missing) });
  const high = details.filter(({ specialPrice = 0, ...line }) => line.memberSpecialPrice! > specialPrice);
  if (!high.length) return undefined;
  return $t({ defaultMessage: '会员特价不得高于特价价格，请调整{names}' }, { names: bracketedNames(high) });
}

/** Returns the first problem of an activity. */
export function activityProblem(activity: TillActivity): string | undefined {
  const { type, discount, repeatEnd } = activity;
  return (
    periodProblem(activity) ??
    (hasPrices(activity) ? undefined : rateProblem(discount)) ??
    membersProblem(activity) ??
    (isForSingleGoods(activity) ? goodsProblem(activity) : undefined) ??
    (hasPrices(activity) ? pricesProblem(activity.details) : undefined) ??
    memberPriceProblem(activity) ??
    (type === 'CATEGORY_DISCOUNT' ? categoryProblem(activity) : undefined) ??
    (repeatEnd === '' ? $t({ defaultMessage: '直到结束日期不可为空' }) : undefined)
  );
}

/**
 * Returns why the user may not audit the activity. `limit` is the lowest allowed part of the price; 0 means no limit.
 */
export function discountProblem(activity: TillActivity, limit = 0): string | undefined {
  if (!limit) return undefined;
  if (!hasPrices(activity))
    return activity.discount < limit ? $t({ defaultMessage: '折扣率超过当前用户最大促销折扣率' }) : undefined;
  const rows = activity.details.flatMap(({ posVariant: { itemName, itemRegularPrice = 0 }, specialPrice = 0 }) => {
    const least = product(itemRegularPrice, limit);
    if (least <= specialPrice) return [];
    return $t(
      { defaultMessage: '[{itemName}]促销单价[{price}]小于最大折扣单价[{least}]' },
      { itemName, price: specialPrice, least: round(least, 2).toFixed(2) },
    );
  });
  return rows.length ? [$t({ defaultMessage: '以下商品超过当前用户最大促销折扣率：' }), ...rows].join('\n') : undefined;
}
