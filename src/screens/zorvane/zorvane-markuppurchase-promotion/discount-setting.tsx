import { type FormRow, rowsWithin } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { AddEntry, RemoveEntry } from '#/trade/mall/activity/entryGroups';
import { betweenSteps, withEntry } from '#/trade/mall/activity/ladder';
import {
  type MarkupPurchaseCondition,
  type MarkupPurchasePromotion,
  MOST_STEPS,
  markupPurchase,
  STEP_GAP,
  withoutLastStep,
  withStep,
} from '#/trade/mall/activity/markupPurchase';
import { numberRow } from '#/trade/mall/activity/rows';

export type Params = PartParams<MarkupPurchasePromotion>;

const stepRows = (steps: readonly MarkupPurchaseCondition[], place: number): FormRow<MarkupPurchaseCondition>[] => [
  numberRow('money', steps[place]!, 'condition_money', $t({ defaultMessage: '活动商品总额满' }), {
    required: true,
    bounds: betweenSteps(steps, place, 'condition_money', STEP_GAP),
  }),
  numberRow('amount', steps[place]!, 'limit_amount', $t({ defaultMessage: '每单可换购商品' }), {
    required: true,
    bounds: [1],
  }),
];

/** Edits the steps: the required purchase, and the number of reduced goods. */
const DiscountSetting = (screen: ScreenProps<Params>) => (
  <ActivityPart
    {...screen}
    kind={markupPurchase}
    fields={[['conditions']]}
    draw={({ record: { conditions }, change, isLocked }) => [
      ...conditions.map((step, place) => ({
        rows: rowsWithin<MarkupPurchasePromotion, MarkupPurchaseCondition>(
          step,
          stepRows(conditions, place),
          (held, update) => ({ conditions: withEntry(held.conditions, place, update) }),
        ),
        below: !isLocked('conditions') && place > 0 && place === conditions.length - 1 && (
          <RemoveEntry onPress={() => change(withoutLastStep)} />
        ),
      })),
      {
        rows: [],
        below: !isLocked('conditions') && conditions.length < MOST_STEPS && (
          <AddEntry onPress={() => change(withStep)}>{$t({ defaultMessage: '新增阶梯优惠' })}</AddEntry>
        ),
      },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-markuppurchase-promotion/discount-setting',
  component: DiscountSetting,
  options: { title: $t({ defaultMessage: '优惠设置' }) },
});
