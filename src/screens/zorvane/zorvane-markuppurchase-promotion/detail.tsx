import type { FormGroup } from '#/components/form/formRows';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor } from '#/trade/mall/activity/ActivityEditor';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import type { ActivityParams } from '#/trade/mall/activity/activityKind';
import { editGoods } from '#/trade/mall/activity/editGoods';
import { AddEntry } from '#/trade/mall/activity/entryGroups';
import { SwipeLine } from '#/trade/mall/activity/GoodsLines';
import { scopeTab } from '#/trade/mall/activity/goodsTab';
import {
  type ExchangeGoods,
  type MarkupPurchasePromotion,
  markupPurchase,
  markupText,
  stepName,
  withStepGoods,
} from '#/trade/mall/activity/markupPurchase';

export type Params = ActivityParams;

/** The reduced goods of each step. Some may belong to a step that was removed. */
const stepGroups = (form: ActivityForm<MarkupPurchasePromotion>): FormGroup<MarkupPurchasePromotion>[] => {
  const { conditions, products = [] } = form.record;
  const group = (title: string, lines: readonly ExchangeGoods[], step?: number) => {
    const { pick, remove, open } = editGoods(form, {
      settings: 'zorvane/zorvane-markuppurchase-promotion/good-setting',
      disabledIds: products.filter((line) => !lines.includes(line)).map(({ variant_id }) => variant_id),
      merge: (picked, held) => withStepGoods(step!, picked, held, form.opened.products),
    });
    return {
      title,
      name: String(step),
      rows: [],
      below: (
        <>
          {lines.map((line) => (
            <SwipeLine
              key={line.variant_id}
              line={line}
              priceName={$t({ defaultMessage: '换购价' })}
              open={open}
              remove={remove}
            />
          ))}
          {step !== undefined && form.isEditable && (
            <AddEntry onPress={() => void pick()}>{$t({ defaultMessage: '新增换购商品' })}</AddEntry>
          )}
        </>
      ),
    };
  };
  const others = products.filter(({ condition_id }) => !conditions.some(({ id }) => id === condition_id));
  return [
    ...conditions.map((step, place) =>
      group(
        $t({ defaultMessage: '{label}：{value}' }, { label: stepName(place), value: markupText(step) }),
        products.filter(({ condition_id }) => condition_id === step.id),
        step.id,
      ),
    ),
    ...(others.length ? [group($t({ defaultMessage: '不属于任何阶梯的商品' }), others)] : []),
  ];
};

const MarkupPurchaseEditor = (screen: ScreenProps<Params>) => (
  <ActivityEditor
    {...screen}
    kind={markupPurchase}
    tabs={(form) => [
      {
        title: $t({ defaultMessage: '基本信息' }),
        saves: true,
        groups: form.groups(
          ['name', 'tag', 'end_time'],
          ['branch_range_type', 'branches', 'scope'],
          ['member_levels', 'coupon_disable'],
        ),
      },
      { ...scopeTab(form), saves: true },
      {
        title: $t({ defaultMessage: '换购商品' }),
        holds: 'products',
        saves: true,
        groups: [...form.groups(['conditions']), ...stepGroups(form)],
      },
    ]}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-markuppurchase-promotion/detail',
  component: MarkupPurchaseEditor,
  options: { title: $t({ defaultMessage: '加价购明细' }) },
});
