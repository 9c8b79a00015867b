import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import {
  type Activity,
  asOption,
  type LabelEntry,
  type ListedActivity,
  labelNames,
  newActivity,
} from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import {
  buyerFields,
  overlapField,
  reachFields,
  shareFields,
  tagField,
  usualFields,
} from '#/trade/mall/activity/commonFields';
import { cycleField, cycleText, everyDay, openCycle, type PromotionCycleRule } from '#/trade/mall/activity/cycleRule';
import { partRow } from '#/trade/mall/activity/editPart';
import {
  openScope,
  type Scoped,
  type StoredScope,
  scopeFact,
  scopeField,
  wholeRange,
  withParents,
} from '#/trade/mall/activity/goodsScope';
import {
  defaultDetailParam,
  defaultSectionDetailParam,
  type FullDiscountLevel,
  handleAmountSectionRule,
  handleContentsRule,
  lacksRate,
  openReward,
} from '#/trade/mall/activity/rewards';
import { numberRows } from '#/trade/mall/activity/rows';

export interface FullDiscountActivity extends Activity, Scoped {
  /** The threshold: a sum, a number of pieces, or every nth piece. */
  calculate_rule: 'MONEY' | 'AMOUNT' | 'AMOUNT_SECTION';
  /** Several steps, or one threshold that counts repeatedly. */
  use_rule: 'FLOOR' | 'CIRCLE';
  /** Marks every nth piece, as the mall stores it like a number of pieces. */
  section_discount?: boolean;
  /** Counts the pieces of each product separately. */
  single_threshold?: boolean;
  detail_params: FullDiscountLevel[];
  member_type: 'ALL' | 'LEVEL' | 'LABEL';
  member_labels?: LabelEntry[];
  cycle_rule: PromotionCycleRule;
  overlap_allowances?: string[];
  order_limit_per_customer?: number | null;
  /** Passed on as it is; only the mall knows its form. */
  shared_image?: unknown;
}
type Stored = FullDiscountActivity & StoredScope;
/** A discount in the list. */
export type ListedFullDiscount = ListedActivity & Pick<FullDiscountActivity, 'section_discount' | 'calculate_rule'>;

export const isSection = ({ calculate_rule }: Pick<FullDiscountActivity, 'calculate_rule'>): boolean =>
  calculate_rule === 'AMOUNT_SECTION';

const LIMITED = '限时折扣';

/** Changes the rule. The activity gets a first step for it, and loses offers that can't be combined with it. */
export const withRule = (
  held: FullDiscountActivity,
  rule: Partial<Pick<FullDiscountActivity, 'calculate_rule' | 'use_rule'>>,
): Partial<FullDiscountActivity> => {
  const next = { ...held, ...rule };
  if (next.calculate_rule === held.calculate_rule && next.use_rule === held.use_rule) return {};
  return isSection(next)
    ? {
        ...rule,
        detail_params: [defaultSectionDetailParam],
        overlap_allowances: held.overlap_allowances?.filter((offer) => offer !== LIMITED),
      }
    : { ...rule, detail_params: [defaultDetailParam] };
};

const thresholdText = (
  { calculate_rule, use_rule }: FullDiscountActivity,
  { full_money, full_amount }: FullDiscountLevel,
) => {
  const isRepeated = use_rule === 'CIRCLE';
  if (calculate_rule === 'MONEY') {
    const money = full_money ?? 0;
    return isRepeated
      ? $t({ defaultMessage: '每满{money}元' }, { money })
      : $t({ defaultMessage: '满{money}元' }, { money });
  }
  const count = full_amount ?? 0;
  return isRepeated
    ? $t({ defaultMessage: '每满{count}件' }, { count })
    : $t({ defaultMessage: '满{count}件' }, { count });
};

/** The rewards of an activity, step by step. */
export const fullDiscountText = (activity: FullDiscountActivity): string =>
  activity.detail_params
    .map((level) =>
      isSection(activity)
        ? handleAmountSectionRule(level, activity.single_threshold)
        : handleContentsRule(level.discount_contents ?? [], thresholdText(activity, level)),
    )
    .filter(Boolean)
    .join($t({ defaultMessage: '；' }));

const rewardProblem = ({ discount_contents: rewards }: FullDiscountLevel): string | undefined => {
  if (!rewards?.length) return $t({ defaultMessage: '请选择赠送内容' });
  return rewards.some(lacksRate) ? $t({ defaultMessage: '请输入折扣值' }) : undefined;
};

/** 满减送: a discount or presents for orders that reach a threshold. */
export const fullDiscount = activityKind<FullDiscountActivity, ListedFullDiscount>({
  right: '满减送',
  noun: () => $t({ defaultMessage: '满减送' }),
  list: 'zorvane/zorvane-fulldiscount-promotion/orders',
  editor: 'zorvane/zorvane-fulldiscount-promotion/detail',
  object: 'fulldiscountpromotion',

  begin: () => ({
    ...newActivity(),
    tag: '满减送',
    calculate_rule: 'MONEY',
    use_rule: 'FLOOR',
    single_threshold: false,
    detail_params: [defaultDetailParam],
    scope: wholeRange,
    member_type: 'ALL',
    marked_member_labels: [],
    overlap_allowances: [],
    order_limit_per_customer: null,
    cycle_rule: everyDay,
  }),
  open: (stored: Stored) => {
    const { products: _, groups, ...activity } = stored;
    const hasLabels = !!stored.member_labels?.length;
    return {
      ...activity,
      scope: openScope({ ...stored, groups: withParents(groups) }, 'ALL'),
      calculate_rule: stored.section_discount ? 'AMOUNT_SECTION' : stored.calculate_rule,
      detail_params: (stored.detail_params ?? []).map((level) => ({
        ...level,
        discount_contents: level.discount_contents?.map(openReward),
      })),
      member_type: stored.member_levels?.length ? 'LEVEL' : hasLabels ? 'LABEL' : 'ALL',
      cycle_rule: openCycle(stored.cycle_rule),
    };
  },
  fields: (held) => {
    const { record } = held;
    const { calculate_rule, use_rule, single_threshold, detail_params } = record;
    const isNth = isSection(record);
    return {
      ...usualFields(held),
      tag: tagField(record, false),
      scope: scopeField(record, $t({ defaultMessage: '请选择指定商品' })),
      product_type: {
        sent: () => ({ product_type: record.scope.type, groups: record.scope.groups.map(asOption) }),
      },
      ...reachFields(held),
      ...shareFields(),
      shared_image: { isOpen: true },
      ...buyerFields<FullDiscountActivity>(held, {
        title: $t({ defaultMessage: '客户范围' }),
        required: true,
        field: 'member_type',
        names: {
          ALL: $t({ defaultMessage: '所有客户' }),
          LEVEL: $t({ defaultMessage: '会员等级' }),
          LABEL: $t({ defaultMessage: '客户标签' }),
        },
        level: 'LEVEL',
        none: { labels: null },
      }),
      calculate_rule: {
        type: 'options',
        title: $t({ defaultMessage: '活动类型' }),
        required: true,
        options: optionsOf({
          MONEY: $t({ defaultMessage: '满N元减/送' }),
          AMOUNT: $t({ defaultMessage: '满N件减/送' }),
          AMOUNT_SECTION: $t({ defaultMessage: '第X件X折' }),
        }),
        value: calculate_rule,
        follow: (now, rule) => withRule(now, { calculate_rule: rule as FullDiscountActivity['calculate_rule'] }),
        also: ['use_rule', 'single_threshold', 'detail_params'],
        sent: () => ({ calculate_rule: isNth ? 'AMOUNT' : calculate_rule, section_discount: isNth }),
      },
      use_rule: {
        type: 'options',
        title: $t({ defaultMessage: '活动类型' }),
        visible: !isNth,
        options: optionsOf({
          FLOOR: $t({ defaultMessage: '阶梯满减' }),
          CIRCLE: $t({ defaultMessage: '循环满减' }),
        }),
        value: use_rule,
        follow: (now, rule) => withRule(now, { use_rule: rule as FullDiscountActivity['use_rule'] }),
        sent: () => ({ use_rule: isNth ? 'CIRCLE' : use_rule }),
      },
      single_threshold: {
        type: 'switch',
        title: $t({ defaultMessage: '限相同商品' }),
        visible: isNth,
        field: 'single_threshold',
        sent: () => ({ single_threshold: isNth && !!single_threshold }),
      },
      detail_params: {
        ...partRow(
          held,
          $t({ defaultMessage: '优惠设置' }),
          'zorvane/zorvane-fulldiscount-promotion/discount-setting',
          { required: true, text: fullDiscountText(record), placeholder: $t({ defaultMessage: '请选择' }) },
        ),
        check: () => detail_params.map(rewardProblem).find(Boolean),
      },
      overlap_allowances: overlapField(record, ['优惠券', ...(isNth ? [] : [LIMITED])]),
      ...numberRows('limit', record, { order_limit_per_customer: $t({ defaultMessage: '每人限购单数' }) }),
      cycle_rule: cycleField(record, 'zorvane/zorvane-fulldiscount-promotion/cycle-rule/index'),
    };
  },
  summary: (record) => [
    [$t({ defaultMessage: '优惠：' }), fullDiscountText(record)],
    scopeFact(record),
    record.member_type === 'LABEL' && [$t({ defaultMessage: '客户：' }), labelNames(record.member_labels)],
    !!record.cycle_rule.switch && [$t({ defaultMessage: '重复：' }), cycleText(record.cycle_rule)],
  ],
});
