import { $t } from '#/services/text/intl';
import {
  type Activity,
  type ActivityGoods,
  bodyOf,
  isGiven,
  levelsSent,
  newActivity,
} from '#/trade/mall/activity/activity';
import { activityCalls } from '#/trade/mall/activity/activityCalls';
import { beforeStart, firstProblem, stockProblem, usualChecks } from '#/trade/mall/activity/activityChecks';
import type { ActivityKind } from '#/trade/mall/activity/activityKind';
import { goodsFacts } from '#/trade/mall/activity/activityTexts';
import {
  cycleBody,
  cycleProblem,
  cycleText,
  everyDay,
  openCycle,
  type PromotionCycleRule,
} from '#/trade/mall/activity/cycleRule';
import { type LimitMode, withLimits } from '#/trade/mall/activity/lineRows';
import { tenths } from '#/trade/mall/activity/rate';

export interface LimitDiscountPromotion extends Activity {
  /** A price for each line, or one rate for all of them. */
  discount_type: 'SPECIAL_PRICE' | 'DISCOUNT';
  /** What is paid of the price: 0.85 is 8.5折. */
  discount_rate?: number | null;
  order_limit?: number | null;
  overlap_allowances?: string[] | null;
  param: { limit_mode?: LimitMode; cycle_rule: PromotionCycleRule };
}

export const isRated = ({ discount_type }: LimitDiscountPromotion): boolean => discount_type === 'DISCOUNT';

const lineProblem =
  (activity: LimitDiscountPromotion) =>
  ({ product_name: name, price, max_amount, max_amount_per_order }: ActivityGoods): string | false => {
    if (!isRated(activity) && !isGiven(price)) return $t({ defaultMessage: '商品"{name}"的活动价不能为空' }, { name });
    return (
      activity.param.limit_mode !== 'TOTAL_LIMIT' &&
      !!max_amount &&
      (max_amount_per_order ?? 0) > max_amount &&
      $t({ defaultMessage: '商品"{name}"的单笔限购不能大于活动库存' }, { name })
    );
  };

/** 限时折扣: chosen goods cost less for a while, or at certain hours of it. */
export const limitDiscount: ActivityKind<LimitDiscountPromotion> = {
  right: '限时折扣',
  hasEditRight: true,
  noun: () => $t({ defaultMessage: '限时折扣活动' }),
  list: 'zorvane/zorvane-limitdiscount-promotion/orders',
  editor: 'zorvane/zorvane-limitdiscount-promotion/detail',
  calls: activityCalls<LimitDiscountPromotion>('limitdiscountpromotion', 'promotion_id'),
  query: { types: [] },

  begin: () => ({
    ...newActivity(),
    tag: '限时折扣',
    discount_type: 'SPECIAL_PRICE',
    discount_rate: null,
    order_limit: null,
    param: { limit_mode: 'PER_LIMIT', cycle_rule: everyDay },
    marked_member_labels: [],
    overlap_allowances: [],
  }),
  open: ({ param, ...stored }) => ({
    ...stored,
    param: { ...param, limit_mode: param?.limit_mode || 'PER_LIMIT', cycle_rule: openCycle(param?.cycle_rule) },
  }),
  checks: [
    ...usualChecks,
    beforeStart(({ record }) => cycleProblem(record.param.cycle_rule)),
    ({ record }) => firstProblem(record.products, stockProblem, lineProblem(record)),
    beforeStart(({ record }) =>
      isRated(record) && !record.discount_rate ? $t({ defaultMessage: '请输入折扣' }) : undefined,
    ),
  ],
  summary: (record) => [
    isRated(record) && [
      $t({ defaultMessage: '价格：' }),
      $t({ defaultMessage: '打{rate}折' }, { rate: tenths(record.discount_rate) ?? 0 }),
    ],
    ...goodsFacts(record.products, isRated(record)),
    !!record.param.cycle_rule.switch && [$t({ defaultMessage: '重复：' }), cycleText(record.param.cycle_rule)],
  ],
  body: ({ param, ...record }) => ({
    ...bodyOf(record),
    products: record.products?.map((line) => withLimits(line, param.limit_mode)),
    param: { ...param, cycle_rule: cycleBody(param.cycle_rule) },
    member_levels: levelsSent(record),
    discount_rate: record.discount_type === 'DISCOUNT' ? record.discount_rate : undefined,
  }),
  running: ['products', 'tag', 'title', 'image'],
  fixed: () => ({
    start_time: $t({ defaultMessage: '开始时间' }),
    discount_type: $t({ defaultMessage: '优惠方式' }),
    discount_rate: $t({ defaultMessage: '折扣' }),
    param: $t({ defaultMessage: '限购方式和周期重复' }),
    member_levels: $t({ defaultMessage: '客户范围' }),
    marked_member_labels: $t({ defaultMessage: '参与人标签' }),
    overlap_allowances: $t({ defaultMessage: '优惠叠加' }),
  }),
};
