import { $t } from '#/services/text/intl';
import { type Activity, bodyOf, newActivity } from '#/trade/mall/activity/activity';
import { activityCalls } from '#/trade/mall/activity/activityCalls';
import { firstProblem, stockProblem, usualChecks } from '#/trade/mall/activity/activityChecks';
import type { ActivityKind } from '#/trade/mall/activity/activityKind';
import { goodsFacts } from '#/trade/mall/activity/activityTexts';

export interface NewcomerPurchasePromotion extends Activity {
  /** How many goods one order may hold. */
  max_amount_per_order?: number | null;
  param: { coupon_disable?: boolean };
}

/** 新人购: goods at a price for those who buy for the first time. */
export const newcomerPurchase: ActivityKind<NewcomerPurchasePromotion> = {
  right: '新人购',
  hasEditRight: true,
  noun: () => $t({ defaultMessage: '新人购活动' }),
  list: 'zorvane/zorvane-newcomerpurchase-promotion/orders',
  editor: 'zorvane/zorvane-newcomerpurchase-promotion/detail',
  calls: activityCalls<NewcomerPurchasePromotion>('newcomerpurchasepromotion', 'promotion_id'),
  query: { types: [] },

  begin: () => ({ ...newActivity(), tag: '新人专享', param: { coupon_disable: false }, products: [] }),
  open: ({ param, products, ...stored }) => ({
    ...stored,
    param: { ...param, coupon_disable: !!param?.coupon_disable },
    products: products?.map((line) => ({ ...line, new_product: false })),
  }),
  checks: [...usualChecks, ({ record }) => firstProblem(record.products, stockProblem)],
  summary: ({ products }) => goodsFacts(products),
  // Newcomers have no level yet.
  body: (record) => ({ ...bodyOf(record), member_levels: undefined }),
  running: ['products', 'tag'],
  fixed: () => ({
    start_time: $t({ defaultMessage: '开始时间' }),
    max_amount_per_order: $t({ defaultMessage: '商品购买数量' }),
    param: $t({ defaultMessage: '优惠券叠加' }),
  }),
};
