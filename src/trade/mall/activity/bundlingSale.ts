import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, bodyOf, levelsSent, newActivity } from '#/trade/mall/activity/activity';
import { activityCalls } from '#/trade/mall/activity/activityCalls';
import {
  beforeStart,
  firstProblem,
  hasName,
  hasPayType,
  hasPeriod,
  hasPoints,
  hasShops,
  stockProblem,
} from '#/trade/mall/activity/activityChecks';
import type { ActivityCheck, ActivityKind } from '#/trade/mall/activity/activityKind';
import { goodsFacts } from '#/trade/mall/activity/activityTexts';
import type { Paid } from '#/trade/mall/activity/payRows';

export interface AccessoryGoods extends ActivityGoods {
  /** So many come with each bundle. */
  fixed_amount?: number | null;
}

export interface BundlingSale extends Activity, Paid {
  accessory_products?: AccessoryGoods[];
  /** How buyers get the goods. */
  pick_types?: string[];
  /** The same in older activities. */
  pick_type?: string;
  /** How many accessories a buyer has to take, and may. */
  sub_variant_lower_limit?: number | null;
  sub_variant_upper_limit?: number | null;
  max_amount_per_customer?: number | null;
  coupon_disable?: boolean;
}

const accessoryProblem: ActivityCheck<BundlingSale> = ({ record }) => {
  const { sub_variant_lower_limit: least, sub_variant_upper_limit: most } = record;
  if (!least) return $t({ defaultMessage: '请输入搭配商品起购量' });
  return most && least > most ? $t({ defaultMessage: '搭配商品起购量 ≤ 搭配商品限购量' }) : undefined;
};

const limitProblem = ({ max_amount_per_order, fixed_amount }: AccessoryGoods) =>
  (max_amount_per_order || 1) < (fixed_amount || 1) &&
  $t({ defaultMessage: '搭配商品的单笔限购必须大于等于固定加购数量' });

const accessoriesSent = ({ accessory_products }: BundlingSale) =>
  accessory_products?.map((line) => ({ ...line, fixed_amount: line.fixed_amount || null }));

/** 商品套餐: goods that are sold together with others, at prices of the bundle. */
export const bundlingSale: ActivityKind<BundlingSale> = {
  right: '商品套餐',
  noun: () => $t({ defaultMessage: '商品套餐' }),
  list: 'zorvane/zorvane-bundlingsale-promotion/list',
  editor: 'zorvane/zorvane-bundlingsale-promotion/detail',
  calls: activityCalls<BundlingSale>('bundlingsalepromotion'),
  query: { types: [] },

  begin: () => ({
    ...newActivity(),
    pick_types: ['SELF_PICK'],
    point_max_ratio: 0,
    pay_types: ['WEAPP', 'ALIPAY', 'CARD', 'POINT'],
    max_amount_per_customer: null,
    sub_variant_lower_limit: 1,
    sub_variant_upper_limit: null,
    coupon_disable: true,
  }),
  open: (stored) => ({
    ...stored,
    pick_types: stored.pick_types?.length ? stored.pick_types : [stored.pick_type || 'SELF_PICK'],
  }),
  checks: [
    hasName,
    hasPeriod,
    ({ record }) => (record.products?.length ? undefined : $t({ defaultMessage: '请选择主商品' })),
    ({ record }) => (record.accessory_products?.length ? undefined : $t({ defaultMessage: '请选择搭配商品' })),
    hasShops,
    hasPayType,
    hasPoints,
    beforeStart(({ record }) => (record.pick_types?.length ? undefined : $t({ defaultMessage: '请选择配送方式' }))),
    beforeStart(accessoryProblem),
    ({ record }) => firstProblem(record.products, (line) => stockProblem(line, $t({ defaultMessage: '主商品' }))),
    ({ record }) =>
      firstProblem(
        record.accessory_products,
        (line) => stockProblem(line, $t({ defaultMessage: '搭配商品' })),
        limitProblem,
      ),
  ],
  summary: ({ products = [], accessory_products = [] }) => goodsFacts([...products, ...accessory_products]),
  body: (record) => ({
    ...bodyOf(record),
    accessory_products: accessoriesSent(record)?.map((line) => ({
      ...line,
      max_amount_per_order: line.max_amount_per_order || 1,
    })),
    point_max_ratio: round(record.point_max_ratio ?? 0, 2),
    member_levels: levelsSent(record),
  }),
  running: ['products', 'accessory_products'],
  // How many one order may have is fixed by then, also where no limit was set.
  whileRunning: (record) => ({ accessory_products: accessoriesSent(record) }),
  fixed: () => ({
    start_time: $t({ defaultMessage: '开始时间' }),
    pay_types: $t({ defaultMessage: '支付方式' }),
    point_max_ratio: $t({ defaultMessage: '积分支付上限' }),
    pick_types: $t({ defaultMessage: '配送方式' }),
    sub_variant_lower_limit: $t({ defaultMessage: '搭配商品起购量' }),
    sub_variant_upper_limit: $t({ defaultMessage: '搭配商品限购量' }),
    max_amount_per_customer: $t({ defaultMessage: '每人限购数量' }),
    coupon_disable: $t({ defaultMessage: '优惠券叠加' }),
    member_levels: $t({ defaultMessage: '客户范围' }),
  }),
};
