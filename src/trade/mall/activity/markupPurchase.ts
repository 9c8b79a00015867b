import { isSameRecord } from '#/services/documents/changes';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, isRunning, mergePicked, newActivity } from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { goodsFact } from '#/trade/mall/activity/activityTexts';
import { couponField, reachFields, taggedFields } from '#/trade/mall/activity/commonFields';
import { partRow } from '#/trade/mall/activity/editPart';
import {
  type GoodsScope,
  type Scoped,
  scopeFact,
  scopeField,
  wholeRange,
  withParents,
} from '#/trade/mall/activity/goodsScope';
import { withNextStep, withoutEntry } from '#/trade/mall/activity/ladder';
import { priceField, shownSalesFields, stockField } from '#/trade/mall/activity/lineFields';

/** One step of the offer: a purchase of `condition_money` allows `limit_amount` of its goods. */
export interface MarkupPurchaseCondition {
  /** Its goods refer to this id. */
  id: number;
  condition_money: number;
  limit_amount: number;
}
export interface ExchangeGoods extends ActivityGoods {
  /** The id of the step that offers the product. */
  condition_id?: number;
}

export interface MarkupPurchasePromotion extends Activity, Scoped {
  conditions: MarkupPurchaseCondition[];
  products?: ExchangeGoods[];
  coupon_disable?: boolean;
}

/** The goods that must be bought first. The mall stores whole lines of them. */
interface StoredConditions {
  product_type?: GoodsScope['type'];
  condition_variant_ids?: ActivityGoods[];
  except_condition_variant_ids?: ActivityGoods[];
  group_ids?: Parameters<typeof withParents>[0];
}
type Stored = MarkupPurchasePromotion & StoredConditions;

const known = <Line extends ActivityGoods>(lines: readonly Line[] | null | undefined): Line[] =>
  (lines ?? []).map((line) => ({ ...line, new_product: false }));

function openConditions({
  condition_variant_ids,
  except_condition_variant_ids,
  group_ids,
}: StoredConditions): GoodsScope {
  return {
    type: condition_variant_ids?.length ? 'SPECIFIED' : group_ids?.length ? 'GROUP' : 'ALL',
    included: known(condition_variant_ids),
    excepted: known(except_condition_variant_ids),
    groups: withParents(group_ids),
  };
}

/** While the activity runs, excluded goods stay excluded within groups, too. */
const conditionsBody = ({ type, included, excepted, groups }: GoodsScope, runs: boolean) => ({
  condition_variant_ids: type === 'SPECIFIED' ? included : null,
  except_condition_variant_ids: type === 'ALL' || (runs && type === 'GROUP' && excepted.length) ? excepted : null,
  group_ids: type === 'GROUP' ? groups.map(({ id }) => id) : null,
});

export const MOST_STEPS = 5;
export const STEP_GAP = 0.01;

export const withStep = (held: MarkupPurchasePromotion): MarkupPurchasePromotion => {
  const { conditions, products = [] } = held;
  // Goods of removed steps may still be stored, and must not appear in the new one.
  const taken = [...conditions.map((step) => step.id), ...products.map(({ condition_id }) => condition_id ?? -1)];
  const id = Math.max(-1, ...taken) + 1;
  const fresh = { id, condition_money: 0, limit_amount: 1 };
  return { ...held, conditions: withNextStep(conditions, 'condition_money', STEP_GAP, fresh) };
};

/** Removes the last step with its goods, as the next new step gets the same id. */
export const withoutLastStep = (held: MarkupPurchasePromotion): MarkupPurchasePromotion => {
  const gone = held.conditions.at(-1)?.id;
  return {
    ...held,
    conditions: withoutEntry(held.conditions, held.conditions.length - 1),
    products: held.products?.filter(({ condition_id }) => condition_id !== gone),
  };
};

const isFree = ({ condition_id }: ExchangeGoods): boolean => typeof condition_id !== 'number';

/**
 * Returns the goods of all steps after a pick for one. Goods without a step belong to this one, and so do new goods,
 * even if they were opened with another step.
 */
export const withStepGoods = (
  step: number,
  picked: readonly ActivityGoods[],
  held: readonly ExchangeGoods[] = [],
  opened: readonly ExchangeGoods[] = [],
): ExchangeGoods[] =>
  mergePicked<ExchangeGoods>(picked, held, (line) => ({ ...mergePicked([line], opened)[0]!, condition_id: step })).map(
    (line) => (isFree(line) ? { ...line, condition_id: step } : line),
  );

export const stepName = (place: number): string =>
  $t({ defaultMessage: '阶梯{number}' }, { number: '一二三四五'[place]! });

export const markupText = ({ condition_money: money, limit_amount: count }: MarkupPurchaseCondition): string =>
  $t({ defaultMessage: '满{money}元可换购{count}件' }, { money, count });

/** 加价购: after a purchase of some value, buyers get other goods for less. */
export const markupPurchase = activityKind<MarkupPurchasePromotion>({
  right: '加价购',
  noun: () => $t({ defaultMessage: '加价购' }),
  list: 'zorvane/zorvane-markuppurchase-promotion/orders',
  editor: 'zorvane/zorvane-markuppurchase-promotion/detail',
  object: 'extrapurchasepromotion',

  begin: () => ({
    ...newActivity(),
    tag: '加价购',
    products: [],
    condition_money: 1,
    limit_amount: 1,
    conditions: [{ id: 0, condition_money: 1, limit_amount: 1 }],
    scope: wholeRange,
    coupon_disable: true,
  }),
  open: (stored: Stored) => {
    const { condition_variant_ids: _, except_condition_variant_ids: __, group_ids: ___, ...activity } = stored;
    return {
      ...activity,
      conditions: stored.conditions ?? [],
      products: known(stored.products),
      scope: openConditions(stored),
    };
  },
  fields: (held) => {
    const { record, opened } = held;
    const { products, conditions, scope } = record;
    return {
      ...taggedFields(held),
      products: {
        name: $t({ defaultMessage: '优惠设置' }),
        // Goods belong to steps, so they can only change together with them.
        isOpen: isSameRecord(conditions, opened.conditions),
        check: () => !products?.length && $t({ defaultMessage: '请选择换购商品' }),
      },
      ...reachFields(held),
      scope: { ...scopeField(record), sent: () => conditionsBody(scope, isRunning(record)) },
      product_type: { sent: () => ({ product_type: scope.type }) },
      conditions: partRow(
        held,
        $t({ defaultMessage: '优惠设置' }),
        'zorvane/zorvane-markuppurchase-promotion/discount-setting',
        { required: true, text: $t({ defaultMessage: '{count}个阶梯' }, { count: conditions.length }) },
      ),
      coupon_disable: couponField(record),
    };
  },
  goods: {
    products: {
      fields: (line, { record }) => ({
        price: priceField(line, $t({ defaultMessage: '换购价' })),
        max_amount: stockField(line, record),
        ...shownSalesFields(line),
      }),
      check: ({ conditions, products = [] }) => {
        const empty = conditions.findIndex(({ id }) => !products.some(({ condition_id }) => condition_id === id));
        return empty >= 0 && $t({ defaultMessage: '{step}没有选择换购商品' }, { step: stepName(empty) });
      },
    },
  },
  summary: (record) => [
    [$t({ defaultMessage: '换购：' }), record.conditions.map(markupText).join($t({ defaultMessage: '；' }))],
    goodsFact(record.products),
    [$t({ defaultMessage: '参加商品：' }), scopeFact(record)[1]],
  ],
});
