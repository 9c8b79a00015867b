import { type FormRow, picked } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { editCoupons, giftsText } from '#/trade/mall/activity/couponSetting';
import { fromTenths, tenths } from '#/trade/mall/activity/rate';
import {
  type DiscountContent,
  editPresents,
  type FullDiscountLevel,
  handleSelectDiscount,
  optionOf,
  type RewardOption,
} from '#/trade/mall/activity/rewards';

/** The form of what buyers get who reach a threshold. */

type RewardRow = FormRow<DiscountContent>;

/** What a level gives. */
export const rewardsRow = ({ discount_contents }: FullDiscountLevel): FormRow<FullDiscountLevel> => ({
  type: 'choice',
  title: $t({ defaultMessage: '优惠内容' }),
  required: true,
  placeholder: $t({ defaultMessage: '请选择' }),
  text: discount_contents?.map(({ label }) => label).join(','),
  open: () => picked(handleSelectDiscount(discount_contents ?? []), (_, chosen) => ({ discount_contents: chosen })),
});

/** Typed in tenths, from 1 to 10. A stored rate outside of them stays, such as that of goods that are free. */
export const rewardRateRow = ({ discount_rate }: DiscountContent): RewardRow => ({
  type: 'number',
  title: $t({ defaultMessage: '打折' }),
  placeholder: $t({ defaultMessage: '输入折扣' }),
  required: true,
  precision: 1,
  unit: $t({ defaultMessage: '折' }),
  emptyAs: null,
  bounds: (rate, isTyped) => (isTyped ? Math.min(Math.max(rate, 1), 10) : rate),
  value: tenths(discount_rate),
  // Nothing typed is no discount yet, and 0 would be free.
  follow: (_, typed: number | null) => ({ discount_rate: typed === null ? null : fromTenths(typed) }),
});

const moneyRow = (title: string, field: 'discount_money' | 'discount_fee_money', least?: number): RewardRow => ({
  type: 'number',
  title,
  field,
  required: true,
  placeholder: $t({ defaultMessage: '输入金额' }),
  precision: 2,
  unit: $t({ defaultMessage: '元' }),
  bounds: least === undefined ? undefined : [least],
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
    reward.discount_type === 'DISCOUNT' ? rewardRateRow(reward) : moneyRow(less, 'discount_money'),
  ];
};

const freightRows = ({ discount_fee_type = 'FREE' }: DiscountContent): RewardRow[] => {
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
    { ...moneyRow(less, 'discount_fee_money', 0.01), visible: discount_fee_type === 'DISCOUNT' },
  ];
};

const pointRow = (): RewardRow => ({
  type: 'number',
  title: $t({ defaultMessage: '送积分' }),
  field: 'point',
  placeholder: $t({ defaultMessage: '输入积分' }),
  precision: 0,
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

/** The rows of one reward. Offers that count again and again have no discount. */
export const rewardRows = (reward: DiscountContent, mayDiscount: boolean): RewardRow[] => {
  const rows: Record<RewardOption, () => RewardRow[]> = {
    DISCOUNT_MONEY: () => moneyRows(reward, mayDiscount),
    DISCOUNT_FEE_MONEY: () => freightRows(reward),
    REWARD_POINT: () => [pointRow()],
    REWARD_COUPON: () => [couponRow(reward)],
    REWARD_PRODUCT: () => [presentRow(reward)],
  };
  return rows[optionOf(reward)]();
};
