import { pickOptions } from '#/components/picker/pickers';
import { pickFrom } from '#/components/picker/pickFrom';
import type { MallOption } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { isGiven } from '#/trade/mall/activity/activity';
import type { CouponSetting } from '#/trade/mall/activity/couponSetting';
import { tenths } from '#/trade/mall/activity/rate';

/** The rewards of buyers who reach a threshold. */

export interface PresentSetting {
  id?: number;
  name?: string;
  amount: number;
}

/** The kinds of rewards to choose from. A sum off and a discount are one option. */
export type RewardOption =
  'DISCOUNT_MONEY' | 'DISCOUNT_FEE_MONEY' | 'REWARD_POINT' | 'REWARD_COUPON' | 'REWARD_PRODUCT';

export interface DiscountContent {
  discount_type: RewardOption | 'DISCOUNT';
  /** The option that the user has chosen. */
  value?: RewardOption;
  label?: string;
  discount_money?: number;
  /** The share of the price to pay: 0.85 is 8.5折, and 0 is free. */
  discount_rate?: number | null;
  /** Delivery is free without a sum. */
  discount_fee_type?: 'FREE' | 'DISCOUNT';
  discount_fee_money?: number | null;
  point?: number;
  coupon_settings?: CouponSetting[];
  present_settings?: PresentSetting[];
  /** How many of the presents one buyer may take; all unless given. */
  present_max_amount_per_order?: number;
}

/** One step of the offer. Only one of its thresholds applies. */
export interface FullDiscountLevel {
  full_money?: number;
  full_amount?: number | null;
  discount_contents?: DiscountContent[] | null;
}

export const defaultDetailParam: FullDiscountLevel = { full_money: 0.01, full_amount: 1 };
/** The nth piece costs less, such as the second at half price. */
export const defaultSectionDetailParam: FullDiscountLevel = {
  ...defaultDetailParam,
  discount_contents: [{ discount_type: 'DISCOUNT' }],
};

export const discountParams = (): MallOption<RewardOption>[] => [
  { value: 'DISCOUNT_MONEY', label: $t({ defaultMessage: '订单金额优惠' }) },
  { value: 'DISCOUNT_FEE_MONEY', label: $t({ defaultMessage: '配送费优惠' }) },
  { value: 'REWARD_POINT', label: $t({ defaultMessage: '送积分' }) },
  { value: 'REWARD_COUPON', label: $t({ defaultMessage: '送优惠券' }) },
  { value: 'REWARD_PRODUCT', label: $t({ defaultMessage: '送赠品' }) },
];

export const optionOf = ({ discount_type }: DiscountContent): RewardOption =>
  discount_type === 'DISCOUNT' ? 'DISCOUNT_MONEY' : discount_type;

/** Adds fields that only the form needs. They are sent, too. */
export const openReward = (reward: DiscountContent): DiscountContent => {
  const option = discountParams().find(({ value }) => value === optionOf(reward));
  const isFree = reward.discount_type === 'DISCOUNT_FEE_MONEY' && !isGiven(reward.discount_fee_money);
  return { ...reward, ...option, discount_fee_type: isFree ? 'FREE' : 'DISCOUNT' };
};

/** Defaults of new rewards. */
const FRESH: Partial<Record<RewardOption, Partial<DiscountContent>>> = {
  REWARD_POINT: { point: 1 },
  DISCOUNT_FEE_MONEY: { discount_fee_type: 'FREE' },
};

/** Returns the chosen rewards. Those that were chosen before keep their values. */
export const chosenRewards = (
  held: readonly DiscountContent[],
  options: readonly MallOption<RewardOption>[],
): DiscountContent[] =>
  options.map((option) => {
    const known = held.find((reward) => optionOf(reward) === option.value);
    return {
      ...(known ?? { discount_type: option.value, ...FRESH[option.value] }),
      value: option.value,
      label: option.label,
    };
  });

export const handleSelectDiscount = async (
  held: readonly DiscountContent[],
): Promise<DiscountContent[] | undefined> => {
  const options = discountParams();
  const chosen = await pickOptions<RewardOption>({
    title: $t({ defaultMessage: '选择赠送内容' }),
    value: options.filter(({ value }) => held.some((reward) => optionOf(reward) === value)),
    fetch: async () => options,
  });
  return chosen && chosenRewards(held, chosen);
};

export interface Presents {
  presents: PresentSetting[];
  present_max_amount_per_order?: number;
}
export const editPresents = async (value: Presents, disabled: boolean): Promise<Presents | undefined> =>
  (await pickFrom<[Presents]>('zorvane/zorvane-fulldiscount-promotion/present-detail', { value, disabled }))?.[0];

/** A discount without a rate would make the goods free. */
export const lacksRate = ({ discount_type, discount_rate }: DiscountContent): boolean =>
  discount_type === 'DISCOUNT' && !isGiven(discount_rate);

function rewardText(reward: DiscountContent): string | false {
  const { discount_type, discount_money, discount_rate, discount_fee_type, discount_fee_money, point } = reward;
  switch (discount_type) {
    case 'DISCOUNT_MONEY':
      return !!discount_money && $t({ defaultMessage: '立减{money}元' }, { money: discount_money });
    case 'DISCOUNT':
      return !!discount_rate && $t({ defaultMessage: '打{rate}折' }, { rate: tenths(discount_rate) ?? 0 });
    case 'DISCOUNT_FEE_MONEY':
      return discount_fee_type === 'DISCOUNT'
        ? $t({ defaultMessage: '减{money}元配送费' }, { money: discount_fee_money ?? 0 })
        : $t({ defaultMessage: '免配送费' });
    case 'REWARD_POINT':
      return $t({ defaultMessage: '送{point}积分' }, { point: point ?? 0 });
    case 'REWARD_COUPON':
      return $t({ defaultMessage: '送优惠券' });
    case 'REWARD_PRODUCT':
      return $t({ defaultMessage: '送赠品' });
  }
}

/** Returns a text such as "满100元立减5元,送10积分"; empty for a step without rewards. */
export function handleContentsRule(rewards: readonly DiscountContent[], prefix: string): string {
  const parts = rewards.map(rewardText).filter(Boolean);
  return parts.length ? prefix + parts.join(',') : '';
}

/** Returns a text such as "活动商品，每满2件第2件半价". */
export function handleAmountSectionRule(
  { full_amount, discount_contents }: FullDiscountLevel,
  isSameGoods = false,
): string {
  const rate = discount_contents?.find(({ discount_type }) => discount_type === 'DISCOUNT')?.discount_rate;
  if (!isGiven(rate)) return $t({ defaultMessage: '未设置折扣值' });
  const goods = isSameGoods ? $t({ defaultMessage: '相同商品' }) : $t({ defaultMessage: '活动商品' });
  const count = full_amount ?? 0;
  const price =
    rate === 0
      ? $t({ defaultMessage: '免费' })
      : rate === 0.5
        ? $t({ defaultMessage: '半价' })
        : $t({ defaultMessage: '打{rate}折' }, { rate: tenths(rate) ?? 0 });
  return $t({ defaultMessage: '{goods}，每满{count}件第{count}件{price}' }, { goods, count, price });
}
