import { type FormRow, rowsWithin } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { AddEntry, RemoveEntry } from '#/trade/mall/activity/entryGroups';
import { type FullDiscountActivity, fullDiscount, isSection } from '#/trade/mall/activity/fullDiscount';
import { betweenSteps, withEntry, withNextStep, withoutEntry } from '#/trade/mall/activity/ladder';
import { rewardRateRow, rewardRows, rewardsRow } from '#/trade/mall/activity/rewardRows';
import { type DiscountContent, defaultDetailParam, type FullDiscountLevel } from '#/trade/mall/activity/rewards';
import { numberRow } from '#/trade/mall/activity/rows';

export type Params = PartParams<FullDiscountActivity>;

const MOST_LEVELS = 8;
const GAPS = { full_money: 0.01, full_amount: 1 };
const thresholdOf = ({ calculate_rule }: FullDiscountActivity) =>
  calculate_rule === 'MONEY' ? 'full_money' : 'full_amount';

const thresholdRow = (activity: FullDiscountActivity, place: number): FormRow<FullDiscountLevel> => {
  const field = thresholdOf(activity);
  const isMoney = field === 'full_money';
  const isRepeated = activity.use_rule === 'CIRCLE';
  const titles = {
    full_money: isRepeated ? $t({ defaultMessage: '每满多少元' }) : $t({ defaultMessage: '满多少元' }),
    full_amount: isRepeated ? $t({ defaultMessage: '每满多少件' }) : $t({ defaultMessage: '满多少件' }),
  };
  const title = isSection(activity) ? $t({ defaultMessage: '每第多少件' }) : titles[field];
  return numberRow(isMoney ? 'money' : 'amount', activity.detail_params[place]!, field, title, {
    required: true,
    placeholder: isMoney ? $t({ defaultMessage: '输入金额' }) : $t({ defaultMessage: '输入件数' }),
    bounds: betweenSteps(activity.detail_params, place, field, GAPS[field]),
  });
};

const levelRows = (activity: FullDiscountActivity, place: number): FormRow<FullDiscountLevel>[] => {
  const level = activity.detail_params[place]!;
  const isNth = isSection(activity);
  return [
    thresholdRow(activity, place),
    ...(isNth ? [] : [rewardsRow(level)]),
    ...(level.discount_contents ?? []).flatMap((reward, at) =>
      rowsWithin<FullDiscountLevel, DiscountContent>(
        reward,
        isNth ? [rewardRateRow(reward)] : rewardRows(reward, activity.use_rule === 'FLOOR'),
        (held, update) => ({ discount_contents: withEntry(held.discount_contents ?? [], at, update) }),
      ),
    ),
  ];
};

/** Adds a level slightly above the last one. */
const withLevel = (held: FullDiscountActivity): FullDiscountActivity => {
  const field = thresholdOf(held);
  return { ...held, detail_params: withNextStep(held.detail_params, field, GAPS[field], defaultDetailParam) };
};

/** Edits the levels that buyers must reach, and their rewards. */
const DiscountSetting = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    kind={fullDiscount}
    fields={[['use_rule', 'detail_params']]}
    draw={({ record, rows, change, isLocked }) => {
      const { detail_params: levels, use_rule } = record;
      const isStepped = !isLocked('detail_params') && !isSection(record);
      return [
        { rows: rows('use_rule') },
        ...levels.map((level, place) => ({
          rows: rowsWithin<FullDiscountActivity, FullDiscountLevel>(
            level,
            levelRows(record, place),
            (held, update) => ({
              detail_params: withEntry(held.detail_params, place, update),
            }),
          ),
          below: isStepped && place > 0 && (
            <RemoveEntry
              onPress={() => change((held) => ({ ...held, detail_params: withoutEntry(held.detail_params, place) }))}
            />
          ),
        })),
        {
          rows: [],
          below: isStepped && use_rule === 'FLOOR' && levels.length < MOST_LEVELS && (
            <AddEntry onPress={() => change(withLevel)}>{$t({ defaultMessage: '新增阶梯优惠' })}</AddEntry>
          ),
        },
      ];
    }}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/discount-setting',
  component: DiscountSetting,
  options: { title: $t({ defaultMessage: '优惠设置' }) },
});
