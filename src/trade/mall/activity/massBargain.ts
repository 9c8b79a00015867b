import { difference, product } from '#/services/numbers/round';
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
import { type CouponSetting, couponProblem, giftsText } from '#/trade/mall/activity/couponSetting';
import { addressIn, pictureIn } from '#/trade/mall/media/pictureText';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** Goods whose price goes down from `std_price` to `price`, cut by cut. */
export interface BargainGoods extends ActivityGoods {
  /** They can be ordered once the price has come down to this. */
  order_create_lower_limit?: number | null;
  /** The most that one cut takes off. */
  bargain_upper_limit?: number | null;
  bargain_count?: number;
  /** How often one customer may begin, and how often one may help. */
  max_bargain_count_per_creator?: number | null;
  max_bargain_count_per_helper?: number | null;
}

export interface MassBargainPromotion extends Activity {
  products?: BargainGoods[];
  /** In hours, as the next. */
  max_mass_bargain_time?: number;
  max_waiting_order_created_time?: number;
  max_bargain_count_per_creator?: number | null;
  max_bargain_count_per_helper?: number | null;
  coupon_disable?: boolean;
  /** Whoever helps gets coupons, … */
  coupon_settings_enable?: boolean;
  coupon_settings?: CouponSetting[] | null;
  /** … so many times. */
  max_assist_reward_amount?: number | null;
  top_image?: MallMedia | null;
}

export const freshBargain = (line: BargainGoods): BargainGoods => ({
  ...line,
  bargain_count: 1,
  bargain_upper_limit: null,
  max_bargain_count_per_creator: null,
  max_bargain_count_per_helper: null,
  order_create_lower_limit: null,
});

const priceProblem = (line: BargainGoods): string | undefined => {
  const { product_name: name, order_create_lower_limit: floor } = line;
  const [first, last] = [line.std_price ?? 0, line.price ?? 0];
  if (last > first) return $t({ defaultMessage: '商品"{name}"的砍价底线不能大于初始价格' }, { name });
  if (!isGiven(floor)) return undefined;
  if (floor <= last) return $t({ defaultMessage: '商品"{name}"的下单底线必须大于砍价底线' }, { name });
  return floor >= first ? $t({ defaultMessage: '商品"{name}"的下单底线必须小于初始价格' }, { name }) : undefined;
};

/** All cuts together must be able to take more off than there is. */
const cutProblem = ({ product_name: name, std_price, price, bargain_upper_limit, bargain_count }: BargainGoods) =>
  isGiven(bargain_upper_limit) &&
  product(bargain_upper_limit, bargain_count ?? 0) <= difference(std_price ?? 0, price ?? 0) &&
  $t({ defaultMessage: '商品"{name}"的单次上限过低，请重新调整' }, { name });

const rewardProblem = (record: MassBargainPromotion): string | undefined => {
  if (!record.coupon_settings_enable) return undefined;
  if ((record.max_assist_reward_amount ?? 0) < 1) return $t({ defaultMessage: '每人赠送次数不得小于1' });
  return record.coupon_settings?.length
    ? couponProblem(record.coupon_settings)
    : $t({ defaultMessage: '请选择赠送的优惠券' });
};

/** 砍价: the price of goods goes down with each friend who helps. */
export const massBargain: ActivityKind<MassBargainPromotion> = {
  right: '砍价',
  noun: () => $t({ defaultMessage: '砍价活动' }),
  list: 'zorvane/zorvane-massbargain-promotion/orders',
  editor: 'zorvane/zorvane-massbargain-promotion/detail',
  calls: activityCalls<MassBargainPromotion>('massbargainpromotion'),
  query: { types: [] },

  begin: () => ({
    ...newActivity(),
    max_mass_bargain_time: 24,
    max_waiting_order_created_time: 3,
    max_bargain_count_per_creator: null,
    max_bargain_count_per_helper: null,
    coupon_disable: true,
    marked_member_labels: [],
    coupon_settings_enable: false,
    coupon_settings: [],
    max_assist_reward_amount: null,
  }),
  open: (stored) => ({
    ...stored,
    max_mass_bargain_time: stored.max_mass_bargain_time || 24,
    coupon_settings_enable: !!stored.coupon_settings?.length,
    image: pictureIn(stored.image),
    top_image: pictureIn(stored.top_image),
  }),
  checks: [
    hasName,
    hasPeriod,
    hasGoods,
    hasShops,
    beforeStart(({ record }) => rewardProblem(record)),
    ({ record }) => firstProblem(record.products, priceProblem, stockProblem, cutProblem),
  ],
  summary: (record) => [
    ...goodsFacts(record.products),
    !!record.coupon_settings_enable && [$t({ defaultMessage: '送优惠券：' }), giftsText(record.coupon_settings)],
  ],
  body: (record) => ({
    ...bodyOf(record),
    image: addressIn(record.image),
    top_image: addressIn(record.top_image),
    coupon_settings: record.coupon_settings_enable ? record.coupon_settings : null,
    max_assist_reward_amount: record.coupon_settings_enable ? record.max_assist_reward_amount : null,
    member_levels: levelsSent(record),
  }),
  onceBegun: (held, { coupon_settings_enable }) => ({ ...held, coupon_settings_enable }),
  running: ['products', 'title', 'image', 'top_image'],
  fixed: () => ({
    start_time: $t({ defaultMessage: '开始时间' }),
    max_mass_bargain_time: $t({ defaultMessage: '砍价时长' }),
    max_waiting_order_created_time: $t({ defaultMessage: '待下单时长' }),
    max_bargain_count_per_creator: $t({ defaultMessage: '每人发起次数' }),
    max_bargain_count_per_helper: $t({ defaultMessage: '每人帮砍次数' }),
    coupon_disable: $t({ defaultMessage: '优惠券叠加' }),
    coupon_settings: $t({ defaultMessage: '送优惠券' }),
    max_assist_reward_amount: $t({ defaultMessage: '每人赠送次数' }),
    member_levels: $t({ defaultMessage: '客户范围' }),
    marked_member_labels: $t({ defaultMessage: '参与人标签' }),
  }),
};
