import { type FormRow, rowsWithin } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { hasBegun } from '#/trade/mall/activity/activity';
import { AddEntry, RemoveEntry } from '#/trade/mall/activity/entryGroups';
import { betweenSteps, withEntry } from '#/trade/mall/activity/ladder';
import {
  type MarkupPurchaseCondition,
  type MarkupPurchasePromotion,
  MOST_STEPS,
  STEP_GAP,
  withoutLastStep,
  withStep,
} from '#/trade/mall/activity/markupPurchase';

export interface Params {
  /** The whole activity. */
  value: MarkupPurchasePromotion;
  /** The user may look at it. */
  readOnly?: boolean;
  onChange: (activity: MarkupPurchasePromotion) => void;
}

const stepRows = (steps: readonly MarkupPurchaseCondition[], place: number): FormRow<MarkupPurchaseCondition>[] => [
  {
    type: 'number',
    title: $t({ defaultMessage: '活动商品总额满' }),
    field: 'condition_money',
    required: true,
    precision: 2,
    bounds: betweenSteps(steps, place, 'condition_money', STEP_GAP),
  },
  {
    type: 'number',
    title: $t({ defaultMessage: '每单可换购商品' }),
    field: 'limit_amount',
    required: true,
    precision: 0,
    bounds: [1],
  },
];

/** How much must be bought, step by step, for how many goods that cost less. */
function DiscountSetting({ navigation, route }: ScreenProps<Params>) {
  const { value, ...params } = route.params;
  return (
    <ActivityPart
      navigation={navigation}
      route={{ ...route, params: { ...params, valueData: value } }}
      isFixed={hasBegun}
      groups={({ conditions }, change, locked) => [
        ...conditions.map((step, place) => ({
          rows: rowsWithin<MarkupPurchasePromotion, MarkupPurchaseCondition>(
            step,
            stepRows(conditions, place),
            (held, update) => ({ conditions: withEntry(held.conditions, place, update) }),
          ),
          below: !locked && place > 0 && place === conditions.length - 1 && (
            <RemoveEntry onPress={() => change(withoutLastStep)} />
          ),
        })),
        {
          rows: [],
          below: !locked && conditions.length < MOST_STEPS && (
            <AddEntry onPress={() => change(withStep)}>{$t({ defaultMessage: '新增阶梯优惠' })}</AddEntry>
          ),
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-markuppurchase-promotion/discount-setting',
  component: DiscountSetting,
  options: () => ({ title: $t({ defaultMessage: '优惠设置' }) }),
});
