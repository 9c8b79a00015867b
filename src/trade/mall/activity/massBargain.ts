import { picked } from '#/components/form/formRows';
import { difference, product } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, isGiven, newActivity } from '#/trade/mall/activity/activity';
import type { Fields } from '#/trade/mall/activity/activityFields';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { goodsFact } from '#/trade/mall/activity/activityTexts';
import { couponField, productsField, reachFields, shareFields, usualFields } from '#/trade/mall/activity/commonFields';
import { type CouponSetting, couponProblem, editCoupons, giftsText } from '#/trade/mall/activity/couponSetting';
import { shownSalesFields, stockField } from '#/trade/mall/activity/lineFields';
import { numberRow, numberRows, switchRows } from '#/trade/mall/activity/rows';
import { addressIn, pictureIn } from '#/trade/mall/media/pictureText';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** Goods whose price goes down from `std_price` to `price`, cut by cut. */
export interface BargainGoods extends ActivityGoods {
  /** The goods can be ordered once their price is down to this. */
  order_create_lower_limit?: number | null;
  /** The largest amount that one cut takes off. */
  bargain_upper_limit?: number | null;
  bargain_count?: number;
  /** How often one customer may start, and how often one may help. */
  max_bargain_count_per_creator?: number | null;
  max_bargain_count_per_helper?: number | null;
}

export interface MassBargainPromotion extends Activity {
  products?: BargainGoods[];
  /** In hours, like the next field. */
  max_mass_bargain_time?: number;
  max_waiting_order_created_time?: number;
  max_bargain_count_per_creator?: number | null;
  max_bargain_count_per_helper?: number | null;
  coupon_disable?: boolean;
  /** Helpers get coupons. */
  coupon_settings_enable?: boolean;
  coupon_settings?: CouponSetting[];
  /** How often a helper can get coupons. */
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

/** The first price of the goods, the lowest one, and the number of cuts. */
const cutFields = (line: BargainGoods): Fields<BargainGoods> => {
  const { order_create_lower_limit: floor, bargain_upper_limit: cut } = line;
  const [first, last] = [line.std_price ?? 0, line.price ?? 0];
  const text = { name: line.product_name };
  return {
    ...numberRows('money', line, { std_price: $t({ defaultMessage: '初始价格' }) }, { required: true }),
    price: {
      ...numberRow('money', line, 'price', $t({ defaultMessage: '砍价底线' }), { required: true }),
      check: () => last > first && $t({ defaultMessage: '商品"{name}"的砍价底线不能大于初始价格' }, text),
    },
    order_create_lower_limit: {
      ...numberRow('choice', line, 'order_create_lower_limit', $t({ defaultMessage: '下单底线' }), {
        placeholder: $t({ defaultMessage: '不填代表随时可下单' }),
        precision: 2,
      }),
      check: () => {
        if (!isGiven(floor)) return undefined;
        if (floor <= last) return $t({ defaultMessage: '商品"{name}"的下单底线必须大于砍价底线' }, text);
        return floor >= first && $t({ defaultMessage: '商品"{name}"的下单底线必须小于初始价格' }, text);
      },
    },
    bargain_upper_limit: {
      ...numberRow('choice', line, 'bargain_upper_limit', $t({ defaultMessage: '单次上限' }), {
        placeholder: $t({ defaultMessage: '单次砍价最大金额' }),
        precision: 2,
      }),
      // All cuts together must be able to go below the lowest price.
      check: () =>
        isGiven(cut) &&
        product(cut, line.bargain_count ?? 0) <= difference(first, last) &&
        $t({ defaultMessage: '商品"{name}"的单次上限过低，请重新调整' }, text),
      isCheckedLast: true,
    },
    ...numberRows('amount', line, { bargain_count: $t({ defaultMessage: '砍价次数' }) }, { required: true }),
    ...numberRows(
      'limit',
      line,
      {
        max_bargain_count_per_creator: $t({ defaultMessage: '发起次数' }),
        max_bargain_count_per_helper: $t({ defaultMessage: '帮砍次数' }),
      },
      { placeholder: $t({ defaultMessage: '不填代表不限次数' }) },
    ),
  };
};

/** The rewards for helping to lower a price. */
const rewardFields = (record: MassBargainPromotion): Fields<MassBargainPromotion> => {
  const { coupon_settings_enable: rewards = false, coupon_settings: coupons, max_assist_reward_amount: times } = record;
  return {
    ...switchRows({ coupon_settings_enable: $t({ defaultMessage: '帮砍送券' }) }),
    max_assist_reward_amount: {
      ...numberRow('choice', record, 'max_assist_reward_amount', $t({ defaultMessage: '每人赠送次数' }), {
        placeholder: $t({ defaultMessage: '输入数量' }),
        required: true,
        visible: rewards,
      }),
      check: () => rewards && (times ?? 0) < 1 && $t({ defaultMessage: '每人赠送次数不得小于1' }),
      sent: () => ({ max_assist_reward_amount: rewards ? times : null }),
    },
    coupon_settings: {
      type: 'link',
      title: $t({ defaultMessage: '送优惠券' }),
      required: true,
      visible: rewards,
      readable: true,
      text: giftsText(coupons),
      open: (isEditable) =>
        picked(
          editCoupons('zorvane/zorvane-massbargain-promotion/coupon-detail', coupons, !isEditable),
          (_, coupon_settings) => ({ coupon_settings }),
        ),
      check: () => {
        if (!rewards) return undefined;
        return coupons?.length ? couponProblem(coupons) : $t({ defaultMessage: '请选择赠送的优惠券' });
      },
      sent: () => ({ coupon_settings: rewards ? coupons : null }),
    },
  };
};

/** 砍价: the price of goods goes down with each friend who helps. */
export const massBargain = activityKind<MassBargainPromotion>({
  right: '砍价',
  noun: () => $t({ defaultMessage: '砍价活动' }),
  list: 'zorvane/zorvane-massbargain-promotion/orders',
  editor: 'zorvane/zorvane-massbargain-promotion/detail',
  object: 'massbargainpromotion',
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
  fields: (held) => {
    const { record } = held;
    const { title, image } = shareFields();
    return {
      ...usualFields(held),
      products: productsField(record),
      ...reachFields(held),
      // A stored 0 means 24 hours.
      ...numberRows(
        'duration',
        record,
        { max_mass_bargain_time: $t({ defaultMessage: '砍价时长' }) },
        { unit: $t({ defaultMessage: '小时' }), bounds: [1] },
      ),
      ...numberRows(
        'duration',
        record,
        { max_waiting_order_created_time: $t({ defaultMessage: '待下单时长' }) },
        { unit: $t({ defaultMessage: '小时' }) },
      ),
      ...numberRows(
        'limit',
        record,
        {
          max_bargain_count_per_creator: $t({ defaultMessage: '每人发起次数' }),
          max_bargain_count_per_helper: $t({ defaultMessage: '每人帮砍次数' }),
        },
        { placeholder: $t({ defaultMessage: '不填代表不限次数' }) },
      ),
      coupon_disable: couponField(record),
      ...rewardFields(record),
      title,
      image: { ...image, sent: () => ({ image: addressIn(record.image) }) },
      top_image: {
        isOpen: true,
        picture: { title: $t({ defaultMessage: '顶部图片' }) },
        sent: () => ({ top_image: addressIn(record.top_image) }),
      },
    };
  },
  goods: {
    products: {
      fresh: freshBargain,
      fixed: [
        ...(['std_price', 'price', 'order_create_lower_limit', 'bargain_upper_limit', 'bargain_count'] as const),
        ...(['max_bargain_count_per_creator', 'max_bargain_count_per_helper'] as const),
      ],
      isSettled: ({ new_product }) => !new_product,
      fields: (line, { record }) => ({
        ...cutFields(line),
        max_amount: stockField(line, record),
        ...shownSalesFields(line),
      }),
    },
  },
  summary: (record) => [
    goodsFact(record.products),
    !!record.coupon_settings_enable && [$t({ defaultMessage: '送优惠券：' }), giftsText(record.coupon_settings)],
  ],
});
