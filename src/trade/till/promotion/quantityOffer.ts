import { Toast } from '#/components/overlay/Toast';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';
import { priceText } from '#/trade/till/priceTexts';
import { specialPriceProblem } from '#/trade/till/promotion/promotionChecks';
import { quantityOfferSlice } from '#/trade/till/promotion/promotionDrafts';
import { rateEffect } from '#/trade/till/promotion/promotionEffect';
import { promotionKind } from '#/trade/till/promotion/promotionKind';
import { categoriesRow, rateRow, sheetRow, specialPriceRow, suppliersRow } from '#/trade/till/promotion/promotionRows';
import { onWire, type Wire, writeLine } from '#/trade/till/promotion/promotionWire';
import {
  hasLadderPrices,
  isPricedStep,
  LADDER_PRICES,
  type QuantityLine,
  type QuantityOffer,
  type QuantityScope,
  type QuantityType,
  type QuantityWay,
  quantityOfferProblem,
  quantityTypeIsFixed,
} from '#/trade/till/promotion/quantityRules';
import { ladderRows, pricesIn, ratesIn, startsIn, stepsOf } from '#/trade/till/promotion/quantitySteps';
import { explainedRate } from '#/trade/till/rateText';

const quantityTypes = (): Record<QuantityType, string> => ({
  SINGLE: $t({ defaultMessage: '单品超量特价' }),
  SCOPE: $t({ defaultMessage: '范围超量特价' }),
  EVEN: $t({ defaultMessage: '偶数特价' }),
  LADDER: $t({ defaultMessage: '阶梯范围超量特价' }),
});
const ways = (): Record<QuantityWay, string> => ({
  PRICE: $t({ defaultMessage: '特价' }),
  DISCOUNT: $t({ defaultMessage: '折扣' }),
});
const scopes = (): Record<QuantityScope, string> => ({
  ITEM: $t({ defaultMessage: '指定商品' }),
  CATEGORY: $t({ defaultMessage: '指定类别' }),
  SUPPLIER: $t({ defaultMessage: '指定供应商' }),
});

const LINES: Record<QuantityType, string> = {
  EVEN: 'even_details',
  SCOPE: 'scope_details',
  SINGLE: 'single_details',
  LADDER: 'ladder_details',
};

/**
 * Returns whether the offer can apply to a range of goods. Ranges have no prices, and the type for single goods has
 * quantities per line.
 */
const canBeRange = ({ type, priceType }: QuantityOffer): boolean => priceType === 'DISCOUNT' && type !== 'SINGLE';

const wire: Wire = { prefix: 'promotion_quantity', names: { details: 'policy_promotion_quantity_details' } };

/** 超量特价: special prices above a certain quantity. */
export const quantityOffer = promotionKind<QuantityOffer>({
  name: '超量特价',
  folder: 'pos-excess-special',
  slice: quantityOfferSlice,
  object: 'policypromotionquantity',
  wire,
  begin: {
    type: 'SINGLE',
    priceType: 'PRICE',
    scopeType: 'ITEM',
    minAmount: 0,
    append: false,
    ladder: [],
    ladderSpecialPrice: false,
  },
  body(order) {
    const { type, scopeType, details } = order;
    const written = details.map(({ ladderPrice1, ladderPrice2, ladderPrice3, ...line }) => ({
      ...writeLine(wire, line),
      promotion_quantity_detail_ladder_price1: hasLadderPrices(order) ? ladderPrice1 : undefined,
      promotion_quantity_detail_ladder_price2: hasLadderPrices(order) ? ladderPrice2 : undefined,
      promotion_quantity_detail_ladder_price3: hasLadderPrices(order) ? ladderPrice3 : undefined,
    }));
    const lines = scopeType === 'ITEM' ? written : undefined;
    return {
      branch_num: getSession().user.branchNum,
      policy_promotion_quantity_details: lines,
      [LINES[type]]: lines,
      promotion_quantity_ladder: type === 'LADDER' ? stepsOf(order).map(onWire) : undefined,
      ...(scopeType !== 'CATEGORY' && { promotion_quantity_item_category: undefined }),
      ...(scopeType !== 'SUPPLIER' && { supplier_nums: undefined, supplier_policy_promotions: undefined }),
      ...(scopeType === 'ITEM' && { promotion_quantity_except_item: undefined }),
    };
  },

  typeName: ({ type }) => quantityTypes()[type],
  query: ({ keywords, branches }) => ({ promotion_quantity_no: keywords, applied_branch_nums: branches }),
  isHidden: ({ type }) => type === 'LADDER' && hasFeature('noLadderOffer'),

  problem: quantityOfferProblem,

  excepts: ({ scopeType }) => scopeType !== 'ITEM',
  newLine: (price) => ({ specialPrice: price, ladderPrice1: price, ladderPrice2: price, ladderPrice3: price }),
  lineRows: (order) => [
    order.priceType === 'PRICE' && specialPriceRow<QuantityLine>(),
    order.type === 'SINGLE' && {
      type: 'number',
      title: $t({ defaultMessage: '起始数量' }),
      field: 'minAmount',
      precision: 2,
      required: true,
      emptyAs: 'nothing',
    },
    ...LADDER_PRICES.map(
      (field, place) =>
        hasLadderPrices(order) &&
        isPricedStep(order, place) && {
          type: 'number' as const,
          title: $t({ defaultMessage: '阶梯特价{step}' }, { step: place + 1 }),
          field,
          precision: 2,
          emptyAs: 'nothing' as const,
        },
    ),
  ],
  lineProblem: (line, { type, priceType }) =>
    (priceType === 'PRICE' ? specialPriceProblem(line) : undefined) ??
    (type === 'SINGLE' && !((line.minAmount ?? 0) > 0) ? $t({ defaultMessage: '起始数量必须大于零' }) : undefined),
  linePrice: ({ specialPrice }, { priceType }) => (priceType === 'PRICE' ? specialPrice : undefined),
  gives: (order) => [...startsIn(order), ...(order.priceType === 'DISCOUNT' ? ratesIn(order).map(rateEffect) : [])],
  // Steps without a quantity never apply.
  soldAt: (line, order) =>
    pricesIn(line, order).filter((_, place) => order.type !== 'LADDER' || !!stepsOf(order)[place]?.limitAmount),
  startsAt: ({ minAmount }, { type }) => (type === 'SINGLE' ? minAmount : undefined),

  rows: (order) => [
    sheetRow<QuantityOffer, QuantityType>(
      $t({ defaultMessage: '特价类型' }),
      quantityTypes(),
      order.type,
      (type) => {
        if (type === 'LADDER') Toast.info($t({ defaultMessage: '该功能仅支持XV POS' }), 2);
        return { type, scopeType: 'ITEM' };
      },
      { sheet: $t({ defaultMessage: '选择特价类型' }), refusal: () => quantityTypeIsFixed(order) },
    ),
    sheetRow<QuantityOffer, QuantityWay>(
      $t({ defaultMessage: '促销方式' }),
      ways(),
      order.priceType,
      (priceType) => ({ priceType, scopeType: 'ITEM' }),
      { sheet: $t({ defaultMessage: '选择促销方式' }) },
    ),
    (canBeRange(order) || order.scopeType !== 'ITEM') &&
      sheetRow<QuantityOffer, QuantityScope>(
        $t({ defaultMessage: '促销范围' }),
        scopes(),
        order.scopeType,
        (scopeType) => ({ scopeType }),
      ),
    order.scopeType === 'CATEGORY' && categoriesRow<QuantityOffer>(order),
    order.scopeType === 'SUPPLIER' && suppliersRow<QuantityOffer>(order),
    order.type !== 'LADDER' && order.priceType === 'DISCOUNT' && rateRow<QuantityOffer>(),
    order.type === 'SCOPE' && {
      type: 'number',
      title: $t({ defaultMessage: '起始数量' }),
      field: 'minAmount',
      precision: 3,
      required: true,
    },
    (order.type === 'SCOPE' || order.type === 'LADDER') && {
      type: 'switch',
      title: $t({ defaultMessage: '超量倍数累加' }),
      field: 'append',
    },
    ...(order.type === 'LADDER' ? ladderRows(order) : []),
  ],

  facts: (order) => [
    [$t({ defaultMessage: '促销方式' }), ways()[order.priceType]],
    order.type === 'SCOPE' && [$t({ defaultMessage: '起始数量' }), order.minAmount],
    order.type !== 'LADDER' &&
      order.priceType === 'DISCOUNT' && [$t({ defaultMessage: '折扣率' }), explainedRate(order.discount)],
    ...(order.type === 'LADDER'
      ? order.ladder.flatMap(({ limitAmount, discount }, place) => [
          [$t({ defaultMessage: '阶梯{step}' }, { step: place + 1 }), limitAmount] as const,
          order.priceType === 'DISCOUNT' &&
            ([$t({ defaultMessage: '折扣{step}' }, { step: place + 1 }), explainedRate(discount)] as const),
        ])
      : []),
    (order.type === 'SCOPE' || order.type === 'LADDER') && [
      $t({ defaultMessage: '超量倍数累加' }),
      yesOrNo(order.append),
    ],
  ],
  lineFigures(line, order) {
    const title = (step: number) =>
      order.type === 'LADDER'
        ? $t({ defaultMessage: '促销价{step}(元)' }, { step })
        : $t({ defaultMessage: '促销价(元)' });
    return [
      [$t({ defaultMessage: '标准价(元)' }), priceText(line.posVariant.itemRegularPrice)],
      ...pricesIn(line, order).map((price, place) => [title(place + 1), priceText(price)] as const),
      order.type === 'SINGLE' && [$t({ defaultMessage: '起始数量' }), String(line.minAmount ?? 0)],
    ];
  },
  stopsLines: ({ type }) => type === 'SINGLE',
});
