import { $t } from '#/services/text/intl';
import { type Activity, bodyOf, levelsSent, newActivity } from '#/trade/mall/activity/activity';
import { activityCalls } from '#/trade/mall/activity/activityCalls';
import { hasName, hasPeriod, hasShops, hasTag } from '#/trade/mall/activity/activityChecks';
import type { ActivityKind } from '#/trade/mall/activity/activityKind';
import {
  openScope,
  SCOPE_FIELDS,
  type Scoped,
  type StoredScope,
  scopeBody,
  scopeFact,
  scopeProblem,
  wholeRange,
} from '#/trade/mall/activity/goodsScope';

/** So many pieces for so much money. */
interface BaleTerms {
  full_money?: number | null;
  max_amount?: number | null;
}

export interface Bale extends Activity, BaleTerms, Scoped {
  overlap_allowances?: string[] | null;
  order_limit_per_customer?: number | null;
}
type StoredBale = Bale & StoredScope & { param?: BaleTerms | null };

/** 打包一口价: any pieces of the activity's goods for one price. */
export const bale: ActivityKind<Bale> = {
  right: '打包一口价',
  noun: () => $t({ defaultMessage: '打包一口价活动' }),
  list: 'zorvane/zorvane-bale-promotion/orders',
  editor: 'zorvane/zorvane-bale-promotion/detail',
  calls: activityCalls<Bale>('balepromotion'),
  query: { types: [] },

  begin: () => ({
    ...newActivity(),
    tag: '打包一口价',
    full_money: 0.01,
    max_amount: 1,
    order_limit_per_customer: null,
    marked_member_labels: [],
    scope: wholeRange,
  }),
  open: (stored: StoredBale) => {
    const { products: _, groups: __, param, ...bale } = stored;
    const terms = { full_money: param?.full_money || 0.01, max_amount: param?.max_amount || 1 };
    return { ...bale, ...terms, scope: openScope(stored) };
  },
  checks: [
    hasName,
    hasTag,
    hasPeriod,
    ({ record }) => scopeProblem(record),
    hasShops,
    ({ record }) => (record.full_money ? undefined : $t({ defaultMessage: '打包金额门槛不得为空' })),
    ({ record }) => (record.max_amount ? undefined : $t({ defaultMessage: '件数不得为空' })),
  ],
  summary: (record) => [
    [
      $t({ defaultMessage: '价格：' }),
      $t(
        { defaultMessage: '任选{count}件，共{money}元' },
        { count: record.max_amount ?? 0, money: record.full_money ?? 0 },
      ),
    ],
    scopeFact(record),
  ],
  body: ({ scope, ...record }) => ({
    ...bodyOf(record),
    ...scopeBody(scope),
    param: { full_money: record.full_money, max_amount: record.max_amount },
    member_levels: levelsSent(record) ?? null,
    overlap_allowances: record.overlap_allowances ?? null,
  }),
  running: ['tag', ...SCOPE_FIELDS],
  fixed: () => ({
    start_time: $t({ defaultMessage: '开始时间' }),
    full_money: $t({ defaultMessage: '打包金额' }),
    max_amount: $t({ defaultMessage: '件数' }),
    order_limit_per_customer: $t({ defaultMessage: '每人限购单数' }),
    member_levels: $t({ defaultMessage: '客户范围' }),
    marked_member_labels: $t({ defaultMessage: '参与人标签' }),
    overlap_allowances: $t({ defaultMessage: '优惠叠加' }),
  }),
};
