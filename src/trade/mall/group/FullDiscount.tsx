import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import { entryGroups } from '#/trade/mall/activity/entryGroups';
import { TermsPart } from '#/trade/mall/activity/TermsPart';
import type { DiscountStep, GroupActivity } from '#/trade/mall/group/groupActivity';

const MOST_STEPS = 10;

/** Each step must ask for more than the one before, and give more. The last one that doesn't is named. */
export function stepProblem(steps: readonly DiscountStep[] = []): string | undefined {
  const lastBelow = (field: keyof DiscountStep): number =>
    steps.findLastIndex((step, place) => place > 0 && step[field] <= steps[place - 1]![field]) + 1;
  const money = lastBelow('full_money');
  if (money) return $t({ defaultMessage: '阶梯等级{place}的条件金额必须高于低等级的金额' }, { place: money });
  const discount = lastBelow('discount_money');
  return discount
    ? $t({ defaultMessage: '阶梯等级{place}的优惠金额必须高于低等级的金额' }, { place: discount })
    : undefined;
}

/** Who orders for more pays less. */
export const FullDiscount = (screen: ScreenProps<ItemParams<GroupActivity>>) => (
  <TermsPart
    {...screen}
    groups={({ full_discount_params: entries = [] }, change, locked) =>
      entryGroups<GroupActivity, DiscountStep>({
        entries,
        title: (_, place) => $t({ defaultMessage: '阶梯{place}' }, { place: place + 1 }),
        rows: () => [
          { type: 'number', title: $t({ defaultMessage: '条件金额' }), field: 'full_money', precision: 2 },
          { type: 'number', title: $t({ defaultMessage: '优惠金额' }), field: 'discount_money', precision: 2 },
        ],
        put: (held, update) => ({ full_discount_params: update(held.full_discount_params ?? []) }),
        change,
        fresh: { full_money: 0, discount_money: 0 },
        most: MOST_STEPS,
        add: $t({ defaultMessage: '添加' }),
        remove: $t({ defaultMessage: '删除满减优惠' }),
        locked,
      })
    }
    check={({ full_discount_params }) => stepProblem(full_discount_params)}
  />
);
