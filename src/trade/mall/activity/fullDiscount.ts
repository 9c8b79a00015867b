import { $t } from '#/services/text/intl';
import {
  type Activity,
  bodyOf,
  type LabelEntry,
  labelOf,
  levelsSent,
  newActivity,
} from '#/trade/mall/activity/activity';
import { activityCalls } from '#/trade/mall/activity/activityCalls';
import { beforeStart, hasName, hasPeriod, hasShops } from '#/trade/mall/activity/activityChecks';
import type { ActivityCheck, ActivityKind } from '#/trade/mall/activity/activityKind';
import { labelNames } from '#/trade/mall/activity/activityRows';
import {
  cycleBody,
  cycleProblem,
  cycleText,
  everyDay,
  openCycle,
  type PromotionCycleRule,
} from '#/trade/mall/activity/cycleRule';
import {
  openScope,
  SCOPE_FIELDS,
  type Scoped,
  type StoredScope,
  scopeBody,
  scopeFact,
  scopeProblem,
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

export interface FullDiscountActivity extends Activity, Scoped {
  /** What must be reached: a sum, a number of pieces, or every so-manieth piece. */
  calculate_rule: 'MONEY' | 'AMOUNT' | 'AMOUNT_SECTION';
  /** Steps, or one threshold that counts again and again. */
  use_rule: 'FLOOR' | 'CIRCLE';
  /** How the mall tells every so-manieth piece from a number of pieces. */
  section_discount?: boolean;
  /** Every so-manieth piece of the same goods. */
  single_threshold?: boolean;
  detail_params: FullDiscountLevel[];
  member_type: 'ALL' | 'LEVEL' | 'LABEL';
  member_labels?: LabelEntry[] | null;
  cycle_rule: PromotionCycleRule;
  overlap_allowances?: string[] | null;
  order_limit_per_customer?: number | null;
  /** Only the mall knows its form. */
  shared_image?: unknown;
}
type Stored = FullDiscountActivity & StoredScope;

export const isSection = ({ calculate_rule }: Pick<FullDiscountActivity, 'calculate_rule'>): boolean =>
  calculate_rule === 'AMOUNT_SECTION';

const LIMITED = '限时折扣';
/** What may count on top, by the names under which it travels. */
export const overlapsOf = (activity: FullDiscountActivity): string[] => [
  '优惠券',
  ...(isSection(activity) ? [] : [LIMITED]),
];

/** Another rule begins with a step of its own, and without what can't count on top of it. */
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

/** What the activity gives, step by step. */
export const fullDiscountText = (activity: FullDiscountActivity): string =>
  activity.detail_params
    .map((level) =>
      isSection(activity)
        ? handleAmountSectionRule(level, activity.single_threshold)
        : handleContentsRule(level.discount_contents ?? [], thresholdText(activity, level)),
    )
    .filter(Boolean)
    .join($t({ defaultMessage: '；' }));

const customerProblem: ActivityCheck<FullDiscountActivity> = ({ record }) => {
  if (record.member_type === 'LABEL' && !record.member_labels?.length) return $t({ defaultMessage: '请选择客户标签' });
  return record.member_type === 'LEVEL' && !record.member_levels?.length
    ? $t({ defaultMessage: '请选择会员等级' })
    : undefined;
};

const rewardProblem = ({ discount_contents: rewards }: FullDiscountLevel): string | undefined => {
  if (!rewards?.length) return $t({ defaultMessage: '请选择赠送内容' });
  return rewards.some(lacksRate) ? $t({ defaultMessage: '请输入折扣值' }) : undefined;
};

/** 满减送: orders that reach a threshold cost less, or bring something. */
export const fullDiscount: ActivityKind<FullDiscountActivity> = {
  right: '满减送',
  noun: () => $t({ defaultMessage: '满减送' }),
  list: 'zorvane/zorvane-fulldiscount-promotion/orders',
  editor: 'zorvane/zorvane-fulldiscount-promotion/detail',
  calls: activityCalls<FullDiscountActivity>('fulldiscountpromotion'),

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
  checks: [
    hasName,
    hasPeriod,
    ({ record }) => scopeProblem(record, $t({ defaultMessage: '请选择指定商品' })),
    hasShops,
    beforeStart(customerProblem),
    beforeStart(({ record }) => record.detail_params.map(rewardProblem).find(Boolean)),
    beforeStart(({ record }) => cycleProblem(record.cycle_rule)),
  ],
  summary: (record) => [
    [$t({ defaultMessage: '优惠：' }), fullDiscountText(record)],
    scopeFact(record),
    record.member_type === 'LABEL' && [$t({ defaultMessage: '客户：' }), labelNames(record.member_labels)],
    !!record.cycle_rule.switch && [$t({ defaultMessage: '重复：' }), cycleText(record.cycle_rule)],
  ],
  body: ({ scope, ...record }) => {
    const isNth = isSection(record);
    return {
      ...bodyOf(record),
      ...scopeBody(scope),
      product_type: scope.type,
      calculate_rule: isNth ? 'AMOUNT' : record.calculate_rule,
      section_discount: isNth,
      use_rule: isNth ? 'CIRCLE' : record.use_rule,
      single_threshold: isNth && !!record.single_threshold,
      cycle_rule: cycleBody(record.cycle_rule),
      member_levels: record.member_type === 'LEVEL' ? levelsSent(record) : undefined,
      member_labels: record.member_type === 'LABEL' ? (record.member_labels ?? []).map(labelOf) : null,
    };
  },
  onceBegun: (held, { use_rule, member_type }) => ({ ...held, use_rule, member_type }),
  running: ['tag', ...SCOPE_FIELDS, 'image', 'title', 'shared_image'],
  fixed: () => ({
    start_time: $t({ defaultMessage: '开始时间' }),
    calculate_rule: $t({ defaultMessage: '活动类型' }),
    detail_params: $t({ defaultMessage: '优惠设置' }),
    single_threshold: $t({ defaultMessage: '相同商品' }),
    member_levels: $t({ defaultMessage: '会员等级' }),
    member_labels: $t({ defaultMessage: '客户标签' }),
    cycle_rule: $t({ defaultMessage: '周期重复' }),
    order_limit_per_customer: $t({ defaultMessage: '每人限购单数' }),
    marked_member_labels: $t({ defaultMessage: '参与人标签' }),
    overlap_allowances: $t({ defaultMessage: '优惠叠加' }),
  }),
};
