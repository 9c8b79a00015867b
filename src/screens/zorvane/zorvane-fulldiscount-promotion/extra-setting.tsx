import type { FormGroup } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { hasBegun } from '#/trade/mall/activity/activity';
import { labelsRow, marksRow, orderLimitRow, overlapRow } from '#/trade/mall/activity/activityRows';
import { cycleRows } from '#/trade/mall/activity/cycleRule';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { type FullDiscountActivity, overlapsOf } from '#/trade/mall/activity/fullDiscount';
import { shareGroups } from '#/trade/mall/activity/shareGroups';

export type Params = PartParams<FullDiscountActivity>;

const settings = (activity: FullDiscountActivity): FormGroup<FullDiscountActivity>[] => {
  const locked = hasBegun(activity);
  return [
    {
      title: $t({ defaultMessage: '优惠' }),
      rows: [overlapRow(activity, overlapsOf(activity), locked), orderLimitRow(activity, locked)],
    },
    {
      title: $t({ defaultMessage: '客户' }),
      rows: [activity.member_type === 'LABEL' && labelsRow(activity, locked), marksRow(activity, locked)],
    },
    {
      title: $t({ defaultMessage: '时间' }),
      rows: cycleRows({
        rule: activity.cycle_rule,
        put: (_, cycle_rule) => ({ cycle_rule }),
        days: 'zorvane/zorvane-fulldiscount-promotion/cycle-rule/index',
        locked,
      }),
    },
  ];
};

/** How it is shared, what counts besides, and at which hours. */
const ExtraSetting = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    groups={(activity, change, locked) => [...shareGroups(activity, change, locked), ...settings(activity)]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/extra-setting',
  component: ExtraSetting,
  options: () => ({ title: $t({ defaultMessage: '高级设置' }) }),
});
