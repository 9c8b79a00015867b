import { $t } from '#/services/text/intl';
import { optionsOf } from '#/services/text/sharedEnums';
import { type Activity, type ActivityGoods, hasBegun } from '#/trade/mall/activity/activity';
import type { ActivityField, Fields } from '#/trade/mall/activity/activityFields';
import { numberRow, numberRows } from '#/trade/mall/activity/rows';

/** Settings of goods that several kinds share. */

type LineFields = Fields<ActivityGoods>;

/** Whether the limit applies to each order or to all orders together. */
export type LimitMode = 'PER_LIMIT' | 'TOTAL_LIMIT';

/** The price of a line, which each kind names otherwise. With `mayLack` an emptied price stays empty, and isn't 0. */
export const priceField = (line: ActivityGoods, title: string, mayLack = false): ActivityField<ActivityGoods> =>
  numberRow(mayLack ? 'choice' : 'money', line, 'price', title, {
    precision: 2,
    placeholder: $t({ defaultMessage: '请输入{title}' }, { title }),
    required: true,
  });

/** The stock can't be less than what the mall has sold. */
export const stockProblem = (
  { product_name: name = '', max_amount, sold_amount }: ActivityGoods,
  kind = $t({ defaultMessage: '商品' }),
) =>
  (max_amount ?? 0) < (sold_amount ?? 0) &&
  $t({ defaultMessage: '{kind}"{name}"的活动库存设置需不小于当前销量' }, { kind, name });

interface StockOptions {
  /** The name of the goods in messages; "商品" unless given. */
  kind?: string;
  /** Keeps an emptied stock empty. */
  mayLack?: boolean;
}

/** The stock of a line, titled with the sold quantity once sales begin. */
export const stockField = (
  line: ActivityGoods,
  activity: Activity,
  { kind, mayLack }: StockOptions = {},
): ActivityField<ActivityGoods> => ({
  ...numberRow(
    mayLack ? 'choice' : 'amount',
    line,
    'max_amount',
    hasBegun(activity)
      ? $t({ defaultMessage: '活动库存(销量：{count})' }, { count: line.sold_amount ?? 0 })
      : $t({ defaultMessage: '活动库存' }),
    { placeholder: $t({ defaultMessage: '请输入总件数' }), required: true, bounds: [1] },
  ),
  check: () => stockProblem(line, kind),
});

export const limitFields = (line: ActivityGoods, mode: LimitMode | undefined): LineFields =>
  mode === 'TOTAL_LIMIT'
    ? numberRows('limit', line, { max_amount_per_customer: $t({ defaultMessage: '限购数量' }) })
    : numberRows('limit', line, {
        max_amount_per_order: $t({ defaultMessage: '单笔限购' }),
        order_limit_per_product: $t({ defaultMessage: '限购次数' }),
      });

/** Removes the limits of the other mode, and treats 0 as no limit. Activities without a mode keep both limits. */
export const withLimits = <Line extends ActivityGoods>(line: Line, mode: LimitMode | undefined): Line => {
  const isTotal = mode === 'TOTAL_LIMIT';
  return {
    ...line,
    max_amount_per_order: (!isTotal && line.max_amount_per_order) || null,
    order_limit_per_product: (!isTotal && line.order_limit_per_product) || null,
    max_amount_per_customer: (mode !== 'PER_LIMIT' && line.max_amount_per_customer) || null,
  };
};

interface Limited {
  limit_mode?: LimitMode;
}
export const limitModeField = ({ limit_mode = 'PER_LIMIT' }: Limited): ActivityField<Limited> => ({
  type: 'options',
  title: $t({ defaultMessage: '限购方式' }),
  required: true,
  options: optionsOf({
    PER_LIMIT: $t({ defaultMessage: '按单次限购' }),
    TOTAL_LIMIT: $t({ defaultMessage: '按合计限购' }),
  }),
  value: limit_mode,
  follow: (_, mode) => ({ limit_mode: mode as LimitMode }),
});

/** The least quantity that buyers order, and the quantity that they order multiples of. */
export const orderedFields = (line: ActivityGoods): LineFields => ({
  ...numberRows('count', line, { start_sale_quantity: $t({ defaultMessage: '起售数量' }) }),
  ...numberRows('count', line, { multiple: $t({ defaultMessage: '购买基数' }) }, { bounds: [1, 50] }),
});

export const shownSalesFields = (line: ActivityGoods): LineFields =>
  numberRows('amount', line, { virtual_sold_amount: $t({ defaultMessage: '虚拟销量' }) });

/** Names that buyers see instead of those of the library. */
export const renamedFields = (): LineFields => ({
  show_name: {
    type: 'text',
    title: $t({ defaultMessage: '商品名称' }),
    placeholder: $t({ defaultMessage: '输入商品名称' }),
    field: 'show_name',
    maxLength: 100,
    selectsOnFocus: true,
  },
});
