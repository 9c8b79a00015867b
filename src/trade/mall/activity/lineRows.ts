import type { FormRow } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, hasBegun } from '#/trade/mall/activity/activity';

/** What is set for one line of goods. */

type LineRow = FormRow<ActivityGoods>;

/** How many buyers may have: of each order, or all together. */
export type LimitMode = 'PER_LIMIT' | 'TOTAL_LIMIT';

/** `emptyAs` as in the form: goods that are new in every way begin without a price. */
export const priceRow = (title: string, emptyAs?: null): LineRow => ({
  type: 'number',
  title,
  placeholder: $t({ defaultMessage: '请输入{title}' }, { title }),
  field: 'price',
  required: true,
  precision: 2,
  emptyAs,
});

/** Once it has begun, the title says how many are sold. */
export const stockRow = ({ sold_amount = 0 }: ActivityGoods, activity: Activity, emptyAs?: null): LineRow => ({
  type: 'number',
  title: hasBegun(activity)
    ? $t({ defaultMessage: '活动库存(销量：{count})' }, { count: sold_amount })
    : $t({ defaultMessage: '活动库存' }),
  placeholder: $t({ defaultMessage: '请输入总件数' }),
  field: 'max_amount',
  required: true,
  precision: 0,
  emptyAs,
  bounds: [1],
});

type LimitField = 'max_amount_per_order' | 'order_limit_per_product' | 'max_amount_per_customer';
export const limitRow = (title: string, field: LimitField): LineRow => ({
  type: 'number',
  title,
  field,
  placeholder: $t({ defaultMessage: '不填代表不限购' }),
  precision: 0,
  emptyAs: null,
});

export const limitRows = (mode: LimitMode | undefined): LineRow[] =>
  mode === 'TOTAL_LIMIT'
    ? [limitRow($t({ defaultMessage: '限购数量' }), 'max_amount_per_customer')]
    : [
        limitRow($t({ defaultMessage: '单笔限购' }), 'max_amount_per_order'),
        limitRow($t({ defaultMessage: '限购次数' }), 'order_limit_per_product'),
      ];

export const leastRow = ({ start_sale_quantity }: ActivityGoods): LineRow => ({
  type: 'number',
  title: $t({ defaultMessage: '起售数量' }),
  precision: 0,
  bounds: [1],
  value: start_sale_quantity || 1,
  follow: (_, typed) => ({ start_sale_quantity: typed }),
});

export const multipleRow = (): LineRow => ({
  type: 'number',
  title: $t({ defaultMessage: '购买基数' }),
  field: 'multiple',
  precision: 0,
  bounds: [1, 50],
});

export const shownSalesRow = (): LineRow => ({
  type: 'number',
  title: $t({ defaultMessage: '虚拟销量' }),
  field: 'virtual_sold_amount',
  precision: 0,
});

/** Limits of the other way are taken back, and 0 is none. Activities that name no way keep both. */
export const withLimits = <Line extends ActivityGoods>(line: Line, mode: LimitMode | undefined): Line => {
  const isTotal = mode === 'TOTAL_LIMIT';
  return {
    ...line,
    max_amount_per_order: (!isTotal && line.max_amount_per_order) || null,
    order_limit_per_product: (!isTotal && line.order_limit_per_product) || null,
    max_amount_per_customer: (mode !== 'PER_LIMIT' && line.max_amount_per_customer) || null,
  };
};

export const limitModeRow = <Draft>(
  value: LimitMode | undefined,
  put: (held: Draft, mode: LimitMode) => Partial<Draft>,
  locked: boolean,
): FormRow<Draft> => ({
  type: 'options',
  title: $t({ defaultMessage: '限购方式' }),
  required: true,
  locked,
  options: [
    { value: 'PER_LIMIT', label: $t({ defaultMessage: '按单次限购' }) },
    { value: 'TOTAL_LIMIT', label: $t({ defaultMessage: '按合计限购' }) },
  ],
  value: value ?? 'PER_LIMIT',
  follow: (held, mode) => put(held, mode as LimitMode),
});
