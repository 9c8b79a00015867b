import { type FormGroup, type FormRow, handedBack, rowsWithin } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { ItemSpec, MarkupKind, ProductEditorValues } from '#/trade/goods/company/companyGoods';
import { editOtherPrices } from '#/trade/goods/company/companyPickers';
import { mainSpecOf, withMainSpec } from '#/trade/goods/company/mainSpec';
import { mayPrice, type ProductContext, type ProductPriceKind } from '#/trade/goods/company/productContext';
import {
  type ProductMarkupSide,
  withCostPrice,
  withMarkup,
  withMarkupKind,
  withProductPrice,
} from '#/trade/goods/company/productPrices';
import { type ProfitRate, withProfitRate, withRegularPrice } from '#/trade/goods/company/specPrices';
import { markupRows } from '#/trade/goods/goodsRows';
import { BY_AMOUNT } from '#/trade/goods/markup';

type Values = ProductEditorValues;

/** Returns the rows for the standard price of a spec, and for the profit rates calculated from it. */
export function regularPriceRows(goods: Values, context: Pick<ProductContext, 'itemApplication'>): FormRow<ItemSpec>[] {
  const visible = mayPrice('零售价', '查询', context);
  const locked = !mayPrice('零售价', '编辑', context);
  const rate = (title: string, help: string, field: ProfitRate, base: ProductPriceKind): FormRow<ItemSpec> => ({
    type: 'number',
    title,
    help,
    field,
    precision: 2,
    signed: true,
    emptyAs: 'before',
    most: 100,
    // Hidden without the right to see the cost or transfer price behind the rate, as users could calculate that.
    visible: visible && mayPrice(base, '查询', context),
    locked,
    follow: (spec, percent) => withProfitRate(spec, goods, field, percent),
  });
  return [
    {
      type: 'number',
      title: $t({ defaultMessage: '标准售价' }),
      field: 'item_grade_regular_price',
      precision: 2,
      // Tills would sell goods without a price for 0.
      emptyAs: 'before',
      visible,
      locked,
      follow: (spec, price) => withRegularPrice(spec, goods, price),
    },
    rate(
      $t({ defaultMessage: '毛利率%(标准售价按进货价)' }),
      $t({ defaultMessage: '计算公式：毛利率=(标准售价-进货价x换算率)÷标准售价' }),
      'item_grade_cost_price_profit_rate',
      '进货价',
    ),
    rate(
      $t({ defaultMessage: '毛利率%(标准售价按配送价)' }),
      $t({ defaultMessage: '计算公式：毛利率=(标准售价-配送价x换算率)÷标准售价' }),
      'item_grade_transfer_price_profit_rate',
      '配送价',
    ),
  ];
}

/** Returns the price rows. Each price has separate rights for viewing and changing. */
export function productPriceRows(item: Values, context: ProductContext): FormGroup<Values> {
  const { itemApplication } = context;
  const price = (kind: '进货价' | '配送价' | '批发价') => ({
    emptyAs: 'before' as const,
    visible: mayPrice(kind, '查询', context),
    locked: !mayPrice(kind, '编辑', context),
  });
  const cost = price('进货价');
  return {
    title: $t({ defaultMessage: '价格' }),
    rows: [
      ...rowsWithin<Values, ItemSpec>(mainSpecOf(item) ?? {}, regularPriceRows(item, context), (held, change) =>
        withMainSpec(held, (spec) => ({ ...spec, ...change(spec) })),
      ),
      {
        type: 'number',
        title: $t({ defaultMessage: '进货价' }),
        field: 'item_cost_price',
        precision: 8,
        ...cost,
        // The cost of a kit is that of its components.
        locked: cost.locked || item.item_type === 'COMBINE_ITEM',
        follow: withCostPrice,
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '配送价' }),
        field: 'item_transfer_price',
        precision: 4,
        ...price('配送价'),
        follow: withProductPrice('transfer'),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '批发价' }),
        field: 'item_wholesale_price',
        precision: 4,
        ...price('批发价'),
        follow: withProductPrice('wholesale'),
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '其他价格' }),
        visible: mayPrice('批发价', '查询', context) || mayPrice('零售价', '查询', context),
        readable: true,
        open: (editable) => handedBack(item, editOtherPrices({ item, itemApplication, editable })),
      },
    ],
  };
}

/** Returns the markup rows. They need the rights for both prices, as the markup reveals them. */
export function productMarkupRows(item: Values, context: ProductContext, side: ProductMarkupSide): FormGroup<Values> {
  const isTransfer = side === 'transfer';
  const kind = isTransfer ? '配送价' : '批发价';
  if (!mayPrice('进货价', '查询', context) || !mayPrice(kind, '查询', context)) return { rows: [] };
  const locked = !mayPrice(kind, '编辑', context);
  return markupRows<Values>(
    {
      isFixed: { field: `item_${side}_fixed_gross`, locked },
      kind: {
        locked,
        value: item[`item_${side}_fix_type`] ?? 1,
        follow: (held, chosen) => withMarkupKind(side)(held, chosen as MarkupKind),
      },
      amount: {
        locked,
        precision: 4,
        signed: true,
        field: `item_${side}_gross`,
        follow: withMarkup(side),
      },
    },
    { isTransfer, isAmount: item[`item_${side}_fix_type`] === BY_AMOUNT },
  );
}
