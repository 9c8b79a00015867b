import { type FormGroup, handedBack } from '#/components/form/formRows';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { markupRows } from '#/trade/goods/goodsRows';
import { BY_AMOUNT } from '#/trade/goods/markup';
import { type GoodsDraft, isNew } from '#/trade/goods/record/goodsDraft';
import { editPrices } from '#/trade/goods/record/goodsParts';
import type { GoodsMarkupSide } from '#/trade/goods/record/goodsPrices';
import { baseIn, type GoodsFormContext } from '#/trade/goods/record/goodsRules';
import { COMBINED_GOODS } from '#/trade/goods/record/kitMembers';

type Group = FormGroup<GoodsDraft>;

/** Returns the price rows. Each price has separate rights for viewing and changing. */
export function goodsPriceRows(item: GoodsDraft, context: GoodsFormContext): Group {
  const { prices } = context.rules;
  const sees = {
    itemCostPrice: may('商品档案进货价格查看'),
    itemTransferPrice: may('商品档案配送价查询'),
  };
  const seesRetail = may('商品档案零售价查询');
  const seesWholesale = may('商品档案批发价查询');
  const retailLocked = !may('商品档案零售价编辑');
  return {
    title: $t({ defaultMessage: '价格' }),
    rows: [
      {
        type: 'number',
        title: $t({ defaultMessage: '标准售价' }),
        field: 'itemRegularPrice',
        precision: 4,
        emptyAs: 'before',
        visible: seesRetail,
        locked: retailLocked,
        follow: prices.regular,
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '毛利率%' }),
        field: 'profit',
        precision: 4,
        signed: true,
        // An emptied rate must not become 0, as the goods would be sold at cost.
        emptyAs: 'before',
        most: 100,
        // Hidden without the right to see the cost or transfer price behind the rate, as users could calculate that.
        visible: seesRetail && sees[baseIn(context)],
        locked: retailLocked,
        follow: prices.profit,
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '进货价' }),
        field: 'itemCostPrice',
        precision: 8,
        emptyAs: 'before',
        visible: sees.itemCostPrice,
        locked: !may('商品档案进货价编辑') || (!isNew(item) && item.itemType === COMBINED_GOODS),
        follow: prices.cost,
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '配送价' }),
        field: 'itemTransferPrice',
        precision: 4,
        emptyAs: 'before',
        visible: sees.itemTransferPrice,
        locked: !may('商品档案配送价编辑'),
        follow: prices.price.Transfer,
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '批发价' }),
        field: 'itemWholesalePrice',
        precision: 4,
        emptyAs: 'before',
        visible: seesWholesale,
        locked: !may('商品档案批发价编辑'),
        follow: prices.price.Wholesale,
      },
      {
        type: 'link',
        title: $t({ defaultMessage: '其他价格' }),
        visible: seesWholesale || seesRetail,
        open: () => handedBack(item, editPrices(item)),
      },
    ],
  };
}

export function goodsMarkupRows(item: GoodsDraft, context: GoodsFormContext, side: GoodsMarkupSide): Group {
  if (!may('商品档案进货价编辑')) return { rows: [] };
  const { prices } = context.rules;
  const visible = !!item[`item${side}FixedGross`];
  return markupRows<GoodsDraft>(
    {
      isFixed: { field: `item${side}FixedGross` },
      kind: {
        visible,
        value: item[`item${side}FixType`] || 1,
        follow: (draft, type) => prices.markupType[side](draft, Number(type)),
      },
      amount: { visible, field: `item${side}Gross`, follow: prices.markup[side] },
    },
    { isTransfer: side === 'Transfer', isAmount: item[`item${side}FixType`] === BY_AMOUNT },
  );
}
