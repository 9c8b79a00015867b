import { $t } from '#/services/text/intl';
import { type Activity, levelsSent, newActivity } from '#/trade/mall/activity/activity';
import { activityKind } from '#/trade/mall/activity/activityKind';
import { levelsField, overlapField, reachFields, taggedFields } from '#/trade/mall/activity/commonFields';
import {
  openScope,
  type Scoped,
  type StoredScope,
  scopeFact,
  scopeField,
  wholeRange,
} from '#/trade/mall/activity/goodsScope';
import { numberRow, numberRows } from '#/trade/mall/activity/rows';

/** The quantity that is sold for a fixed sum. */
interface BaleTerms {
  full_money?: number | null;
  max_amount?: number | null;
}

interface Bale extends Activity, BaleTerms, Scoped {
  overlap_allowances?: string[];
  order_limit_per_customer?: number | null;
}
type StoredBale = Bale & StoredScope & { param?: BaleTerms | null };

/** 打包一口价: any pieces of the activity's goods for one price. */
export const bale = activityKind<Bale>({
  right: '打包一口价',
  noun: () => $t({ defaultMessage: '打包一口价活动' }),
  list: 'zorvane/zorvane-bale-promotion/orders',
  editor: 'zorvane/zorvane-bale-promotion/detail',
  object: 'balepromotion',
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
  fields: (held) => {
    const { record } = held;
    const { full_money, max_amount, overlap_allowances } = record;
    return {
      ...taggedFields(held),
      scope: scopeField(record),
      ...reachFields(held),
      full_money: {
        ...numberRow('choice', record, 'full_money', $t({ defaultMessage: '打包金额' }), {
          required: true,
          precision: 2,
          unit: $t({ defaultMessage: '元' }),
        }),
        also: ['max_amount'],
        check: () => !full_money && $t({ defaultMessage: '打包金额门槛不得为空' }),
        sent: () => ({ full_money, param: { full_money, max_amount } }),
      },
      max_amount: {
        ...numberRow('choice', record, 'max_amount', $t({ defaultMessage: '件数' }), { required: true }),
        check: () => !max_amount && $t({ defaultMessage: '件数不得为空' }),
      },
      ...numberRows('limit', record, { order_limit_per_customer: $t({ defaultMessage: '每人限购单数' }) }),
      member_levels: { ...levelsField(held), sent: () => ({ member_levels: levelsSent(record) ?? null }) },
      overlap_allowances: {
        ...overlapField(record, ['优惠券']),
        sent: () => ({ overlap_allowances: overlap_allowances ?? null }),
      },
    };
  },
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
});
