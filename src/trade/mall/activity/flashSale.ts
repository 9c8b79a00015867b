import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, bodyOf, levelsSent, newActivity } from '#/trade/mall/activity/activity';
import { activityCalls } from '#/trade/mall/activity/activityCalls';
import {
  beforeStart,
  firstProblem,
  hasGoods,
  hasName,
  hasPeriod,
  hasShops,
  stockProblem,
} from '#/trade/mall/activity/activityChecks';
import type { ActivityKind } from '#/trade/mall/activity/activityKind';
import { goodsFacts } from '#/trade/mall/activity/activityTexts';
import type { FlashHourDiscount } from '#/trade/mall/activity/flashHours';
import { type LimitMode, withLimits } from '#/trade/mall/activity/lineRows';

export interface FlashGoods extends ActivityGoods {
  /** When it is sold, each hour with a discount of its own. */
  hour_discounts?: FlashHourDiscount[];
  /** The same hours alone, as older activities have them. */
  hours?: number[];
}

export interface FlashSale extends Activity {
  products?: FlashGoods[];
  limit_mode?: LimitMode;
  /** "NATURAL_DAY" is 过期抢购. */
  mode?: 'NATURAL_DAY' | 'HOUR';
  /** The stock begins anew. */
  reset_limit?: boolean;
  coupon_disable?: boolean;
}

const openLine = (line: FlashGoods): FlashGoods => ({
  ...line,
  hour_discounts: line.hour_discounts ?? (line.hours ?? []).map((hour) => ({ hour })),
});

/** 整点秒杀: goods that cost less at certain hours of the day. */
export const flashSale: ActivityKind<FlashSale> = {
  right: '整点秒杀',
  hasEditRight: true,
  noun: () => $t({ defaultMessage: '整点秒杀' }),
  list: 'zorvane/zorvane-flashsale-promotion/orders',
  editor: 'zorvane/zorvane-flashsale-promotion/detail',
  calls: activityCalls<FlashSale>('flashsalepromotion'),

  begin: () => ({
    ...newActivity(),
    tag: '整点秒杀',
    limit_mode: 'PER_LIMIT',
    coupon_disable: false,
    marked_member_labels: [],
  }),
  open: (stored) => ({
    ...stored,
    limit_mode: stored.limit_mode || 'PER_LIMIT',
    coupon_disable: !!stored.coupon_disable,
    products: stored.products?.map(openLine),
  }),
  checks: [
    hasName,
    hasPeriod,
    hasGoods,
    ({ record }) =>
      firstProblem(
        record.products,
        ({ hour_discounts, product_name: name }) =>
          !hour_discounts?.length && $t({ defaultMessage: '商品"{name}"的秒杀点不能为空' }, { name }),
        stockProblem,
      ),
    hasShops,
    beforeStart(({ record }) =>
      record.mode === 'NATURAL_DAY' && record.reset_limit
        ? $t({ defaultMessage: '开启过期抢购不允许重置库存' })
        : undefined,
    ),
  ],
  summary: ({ products }) => goodsFacts(products),
  body: (record) => ({
    ...bodyOf(record),
    products: record.products?.map(({ hour_discounts = [], ...line }) => ({
      ...withLimits(line, record.limit_mode),
      hour_discounts,
      hours: hour_discounts.map(({ hour }) => hour),
    })),
    member_levels: levelsSent(record),
  }),
  running: ['products', 'tag', 'title', 'image'],
  fixed: () => ({
    start_time: $t({ defaultMessage: '开始时间' }),
    member_levels: $t({ defaultMessage: '客户范围' }),
    limit_mode: $t({ defaultMessage: '限购方式' }),
    marked_member_labels: $t({ defaultMessage: '参与人标签' }),
    mode: $t({ defaultMessage: '过期抢购' }),
    reset_limit: $t({ defaultMessage: '库存重置' }),
    coupon_disable: $t({ defaultMessage: '优惠券叠加' }),
  }),
};
