import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import { couponRow } from '#/trade/mall/activity/activityRows';
import { editCoupons, giftsText } from '#/trade/mall/activity/couponSetting';
import { shownSalesRow, stockRow } from '#/trade/mall/activity/lineRows';
import type { BargainGoods, MassBargainPromotion } from '#/trade/mall/activity/massBargain';

/** Prices and cuts of goods that the activity has already can't be changed any more. */
export const bargainLineRows = (line: BargainGoods, activity: MassBargainPromotion): FormRow<BargainGoods>[] => {
  const locked = !line.new_product;
  const money = (title: string, field: 'std_price' | 'price'): FormRow<BargainGoods> => ({
    type: 'number',
    title,
    field,
    required: true,
    precision: 2,
    locked,
  });
  const limit = (
    title: string,
    field: 'max_bargain_count_per_creator' | 'max_bargain_count_per_helper',
  ): FormRow<BargainGoods> => ({
    type: 'number',
    title,
    placeholder: $t({ defaultMessage: '不填代表不限次数' }),
    precision: 0,
    emptyAs: null,
    locked,
    value: line[field] ?? undefined,
    // 0 is no limit.
    follow: (_, typed) => ({ [field]: typed || null }),
  });
  return [
    money($t({ defaultMessage: '初始价格' }), 'std_price'),
    money($t({ defaultMessage: '砍价底线' }), 'price'),
    {
      type: 'number',
      title: $t({ defaultMessage: '下单底线' }),
      placeholder: $t({ defaultMessage: '不填代表随时可下单' }),
      field: 'order_create_lower_limit',
      precision: 2,
      emptyAs: null,
      locked,
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '单次上限' }),
      placeholder: $t({ defaultMessage: '单次砍价最大金额' }),
      field: 'bargain_upper_limit',
      precision: 2,
      emptyAs: null,
      locked,
    },
    {
      type: 'number',
      title: $t({ defaultMessage: '砍价次数' }),
      field: 'bargain_count',
      required: true,
      precision: 0,
      locked,
    },
    limit($t({ defaultMessage: '发起次数' }), 'max_bargain_count_per_creator'),
    limit($t({ defaultMessage: '帮砍次数' }), 'max_bargain_count_per_helper'),
    stockRow(line, activity),
    shownSalesRow(),
  ];
};

type CountField =
  | 'max_mass_bargain_time'
  | 'max_waiting_order_created_time'
  | 'max_bargain_count_per_creator'
  | 'max_bargain_count_per_helper'
  | 'max_assist_reward_amount';

/** How long it takes, how often one may take part, and what helpers get. */
export const bargainTermGroups = ({
  record,
  hasBegun: locked,
}: ActivityForm<MassBargainPromotion>): FormGroup<MassBargainPromotion>[] => {
  const count = (title: string, field: CountField, required = false): FormRow<MassBargainPromotion> => ({
    type: 'number',
    title,
    required,
    placeholder: required ? $t({ defaultMessage: '输入数量' }) : $t({ defaultMessage: '不填代表不限次数' }),
    field,
    precision: 0,
    emptyAs: null,
    locked,
  });
  const hours = { unit: $t({ defaultMessage: '小时' }), emptyAs: 'before' } as const;
  const rewards = !!record.coupon_settings_enable;
  return [
    {
      rows: [
        { ...count($t({ defaultMessage: '砍价时长' }), 'max_mass_bargain_time'), ...hours },
        { ...count($t({ defaultMessage: '待下单时长' }), 'max_waiting_order_created_time'), ...hours },
        count($t({ defaultMessage: '每人发起次数' }), 'max_bargain_count_per_creator'),
        count($t({ defaultMessage: '每人帮砍次数' }), 'max_bargain_count_per_helper'),
        couponRow(record, locked),
      ],
    },
    {
      rows: [
        { type: 'switch', title: $t({ defaultMessage: '帮砍送券' }), field: 'coupon_settings_enable', locked },
        {
          ...count($t({ defaultMessage: '每人赠送次数' }), 'max_assist_reward_amount', true),
          visible: rewards,
        },
        {
          type: 'link',
          title: $t({ defaultMessage: '送优惠券' }),
          required: true,
          visible: rewards,
          readable: true,
          text: giftsText(record.coupon_settings),
          open: (isEditable) =>
            picked(
              editCoupons(
                'zorvane/zorvane-massbargain-promotion/coupon-detail',
                record.coupon_settings,
                !isEditable || locked,
              ),
              (_, coupon_settings) => ({ coupon_settings }),
            ),
        },
      ],
    },
  ];
};
