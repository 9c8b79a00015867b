import { type FormRow, picked } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { editCoupons, giftsText } from '#/trade/mall/activity/couponSetting';
import {
  type DiscountContent,
  editPresents,
  type FullDiscountLevel,
  handleSelectDiscount,
  optionOf,
  type RewardOption,
} from '#/trade/mall/activity/rewards';
import { numberRow } from '#/trade/mall/activity/rows';

/** The form for the rewards of a threshold. */

type RewardRow = FormRow<DiscountContent>;

/** The rewards of a level. */
export const rewardsRow = ({ discount_contents }: FullDiscountLevel): FormRow<FullDiscountLevel> => ({
  type: 'choice',
  title: $t({ defaultMessage: '优惠内容' }),
  required: true,
  placeholder: $t({ defaultMessage: '请选择' }),
  text: discount_contents?.map(({ label }) => label).join(','),
  open: () => picked(handleSelectDiscount(discount_contents ?? []), (_, chosen) => ({ discount_contents: chosen })),
});

/** Takes 1 to 10. A stored rate outside this range is kept, such as that of free goods. */
export const rewardRateRow = (reward: DiscountContent): RewardRow =>
  numberRow('rate', reward, 'discount_rate', $t({ defaultMessage: '打折' }), {
    placeholder: $t({ defaultMessage: '输入折扣' }),
    required: true,
    unit: $t({ defaultMessage: '折' }),
    bounds: (rate, isTyped) => (isTyped ? Math.min(Math.max(rate, 1), 10) : rate),
  });

const moneyRow = (
  reward: DiscountContent,
  field: 'discount_money' | 'discount_fee_money',
  title: string,
  least = 0,
): RewardRow =>
  numberRow('money', reward, field, title, {
    required: true,
    placeholder: $t({ defaultMessage: '输入金额' }),
    unit: $t({ defaultMessage: '元' }),
    bounds: [least],
  });

const moneyRows = (reward: DiscountContent, mayDiscount: boolean): RewardRow[] => {
  const less = $t({ defaultMessage: '立减' });
  const discount = { value: 'DISCOUNT', label: $t({ defaultMessage: '打折' }) };
  return [
    {
      type: 'options',
      title: $t({ defaultMessage: '优惠' }),
      options: [{ value: 'DISCOUNT_MONEY', label: less }, ...(mayDiscount ? [discount] : [])],
      value: reward.discount_type,
      follow: (_, type) => ({ discount_type: type as DiscountContent['discount_type'] }),
    },
    reward.discount_type === 'DISCOUNT' ? rewardRateRow(reward) : moneyRow(reward, 'discount_money', less),
  ];
};

const freightRows = (reward: DiscountContent): RewardRow[] => {
  const { discount_fee_type = 'FREE' } = reward;
  const less = $t({ defaultMessage: '减配送费' });
  return [
    {
      type: 'options',
      title: $t({ defaultMessage: '配送费优惠' }),
      options: [
        { value: 'FREE', label: $t({ defaultMessage: '免配送费' }) },
        { value: 'DISCOUNT', label: less },
      ],
      value: discount_fee_type,
      follow: (_, type) =>
        type === 'DISCOUNT'
          ? { discount_fee_type: 'DISCOUNT', discount_fee_money: 0.01 }
          : { discount_fee_type: 'FREE', discount_fee_money: null },
    },
    { ...moneyRow(reward, 'discount_fee_money', less, 0.01), visible: discount_fee_type === 'DISCOUNT' },
  ];
};

const pointRow = (reward: DiscountContent): RewardRow =>
  numberRow('amount', reward, 'point', $t({ defaultMessage: '送积分' }), {
    placeholder: $t({ defaultMessage: '输入积分' }),
    bounds: [1],
  });

const couponRow = ({ coupon_settings }: DiscountContent): RewardRow => ({
  type: 'link',
  title: $t({ defaultMessage: '送优惠券' }),
  text: giftsText(coupon_settings),
  readable: true,
  open: (isEditable) =>
    picked(
      editCoupons('zorvane/zorvane-fulldiscount-promotion/coupon-detail', coupon_settings, !isEditable),
      (_, chosen) => ({ coupon_settings: chosen }),
    ),
});

const presentRow = ({ present_settings, present_max_amount_per_order }: DiscountContent): RewardRow => ({
  type: 'link',
  title: $t({ defaultMessage: '送赠品' }),
  text: giftsText(present_settings),
  readable: true,
  open: (isEditable) =>
    picked(
      editPresents({ presents: present_settings ?? [], present_max_amount_per_order }, !isEditable),
      (_, { presents, present_max_amount_per_order: most }) => ({
        present_settings: presents,
        present_max_amount_per_order: most,
      }),
    ),
});

/** The rows of one reward. Thresholds that count repeatedly can't give a discount. */
export const rewardRows = (reward: DiscountContent, mayDiscount: boolean): RewardRow[] => {
  const rows: Record<RewardOption, () => RewardRow[]> = {
    DISCOUNT_MONEY: () => moneyRows(reward, mayDiscount),
    DISCOUNT_FEE_MONEY: () => freightRows(reward),
    REWARD_POINT: () => [pointRow(reward)],
    REWARD_COUPON: () => [couponRow(reward)],
    REWARD_PRODUCT: () => [presentRow(reward)],
  };
  return rows[optionOf(reward)]();
};
