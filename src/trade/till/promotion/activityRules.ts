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
  /** Goods without a sale price have none until somebody gives one. */
  specialPrice?: number;
  memberSpecialPrice?: number;
  /** The most pieces on one bill; 0 is no limit. */
  billLimit?: number;
  transferPrice?: number;
  cost?: number;
}

export interface TillActivity extends Promotion<ActivityLine>, Repeated {
  type: ActivityType;
  disablePayDiscount: boolean;
  totalLimit: number;
  /** Lines have a price of their own for members. */
  memberSpecialPrice: boolean;
  /** Older ones have none. */
  commonConfig: { specialPriceWithDiscountCoupon?: boolean } | undefined;
}

export const isForSingleGoods = ({ type }: TillActivity): boolean =>
  type === 'SINGLE_PRICE' || type === 'SINGLE_DISCOUNT';
/** Each line has a price of its own; else all have one rate. */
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

/** The first thing that is wrong with an activity. */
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

/** Nobody audits what gives more than they may. `limit` is the lowest share of the price; 0 is none. */
export function discountProblem(activity: TillActivity, limit = 0): string | undefined {
  if (!limit) return undefined;
  if (!hasPrices(activity))
    return activity.discount < limit ? $t({ defaultMessage: '折扣率超过当前用户最大促销折扣率' }) : undefined;
  const rows = activity.details.flatMap(({ posVariant: { itemName, itemRegularPrice = 0 }, specialPrice = 0 }) => {
    const least = product(itemRegularPrice, limit);
    if (least <= specialPrice) return [];
    return $t(
      { defaultMessage: '[{itemName}]促销单价[{price}]小于最大折扣单价[{least}]' },
      { itemName, price: specialPrice, least: round(least, 2) },
    );
  });
  return rows.length ? [$t({ defaultMessage: '以下商品超过当前用户最大促销折扣率：' }), ...rows].join('\n') : undefined;
}
