import type { FormGroup } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { SwipeRow } from '#/components/list/SwipeRow';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityEditor, type ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import { couponRow, levelsRow, nameRow, periodRow, shopRows, tagRow } from '#/trade/mall/activity/activityRows';
import { editPart } from '#/trade/mall/activity/editPart';
import { AddEntry } from '#/trade/mall/activity/entryGroups';
import { scopeRows } from '#/trade/mall/activity/goodsScope';
import { openActivityLine, scopeTab } from '#/trade/mall/activity/goodsTab';
import {
  type ExchangeGoods,
  type MarkupPurchaseCondition,
  type MarkupPurchasePromotion,
  markupPurchase,
  markupText,
  pickStepGoods,
  stepName,
} from '#/trade/mall/activity/markupPurchase';
import { PromotionGoodsItem } from '#/trade/mall/goods/PromotionGoodsItem';

export interface Params {
  /** Without an id a new one is made. */
  id?: number;
}

type Form = ActivityForm<MarkupPurchasePromotion>;

/** The goods of one step, which cost less for those who reach it. */
function StepGoods({ form, step }: { form: Form; step: MarkupPurchaseCondition }) {
  const { record, opened, isEditable, change } = form;
  const lines = record.products ?? [];
  const remove = (line: ExchangeGoods) => () =>
    change((held) => ({ ...held, products: held.products?.filter((each) => each !== line) }));
  const add = async () => {
    const products = await pickStepGoods(step, record, opened);
    if (products) change((held) => ({ ...held, products }));
  };
  return (
    <>
      {lines.map(
        (line, place) =>
          line.condition_id === step.id && (
            <SwipeRow key={line.variant_id} onRemove={isEditable ? remove(line) : undefined}>
              <PromotionGoodsItem
                goodItem={line}
                activityTag={$t({ defaultMessage: '换购价' })}
                onPress={() =>
                  void openActivityLine(form, 'zorvane/zorvane-markuppurchase-promotion/good-setting', place)
                }
              />
            </SwipeRow>
          ),
      )}
      {isEditable && <AddEntry onPress={() => void add()}>{$t({ defaultMessage: '新增换购商品' })}</AddEntry>}
    </>
  );
}

const offerGroups = (form: Form): FormGroup<MarkupPurchasePromotion>[] => {
  const { record } = form;
  return [
    {
      rows: [
        {
          type: 'link',
          title: $t({ defaultMessage: '优惠设置' }),
          required: true,
          readable: true,
          text: $t({ defaultMessage: '{count}个阶梯' }, { count: record.conditions.length }),
          open: (isEditable) =>
            editPart('zorvane/zorvane-markuppurchase-promotion/discount-setting', record, {
              as: 'value',
              readOnly: !isEditable,
            }),
        },
      ],
    },
    ...record.conditions.map((step, place) => ({
      title: $t({ defaultMessage: '{label}：{value}' }, { label: stepName(place), value: markupText(step) }),
      name: String(step.id),
      rows: [],
      below: <StepGoods form={form} step={step} />,
    })),
  ];
};

function MarkupPurchaseEditor({ navigation, route }: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityEditor
      navigation={navigation}
      kind={markupPurchase}
      id={route.params?.id}
      tabs={(form) => {
        const { record, range, hasBegun: locked } = form;
        return [
          {
            title: $t({ defaultMessage: '基本信息' }),
            saves: true,
            groups: [
              { rows: [nameRow(record), tagRow(record), periodRow(record)] },
              { rows: [...shopRows(record, range), ...scopeRows(record)] },
              { rows: [levelsRow(record, levels.data, locked), couponRow(record, locked)] },
            ],
          },
          { ...scopeTab(form), saves: true },
          { title: $t({ defaultMessage: '换购商品' }), saves: true, groups: offerGroups(form) },
        ];
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-markuppurchase-promotion/detail',
  component: MarkupPurchaseEditor,
  options: () => ({ title: $t({ defaultMessage: '加价购明细' }) }),
});
