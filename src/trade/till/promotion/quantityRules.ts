import { $t } from '#/services/text/intl';
import type { Promotion, PromotionLine } from '#/trade/till/promotion/promotion';
import {
  bracketedNames,
  categoryProblem,
  goodsProblem,
  membersProblem,
  periodProblem,
  pricesProblem,
  rateProblem,
  typeIsFixed,
} from '#/trade/till/promotion/promotionChecks';

export type QuantityType = 'SINGLE' | 'SCOPE' | 'EVEN' | 'LADDER';
export type QuantityWay = 'PRICE' | 'DISCOUNT';
export type QuantityScope = 'ITEM' | 'CATEGORY' | 'SUPPLIER';

export interface LadderStep {
  limitAmount?: number;
  discount?: number;
  /** 1 marks a step without its own price. */
  priceType?: number;
}

export interface QuantityLine extends PromotionLine {
  /** Absent for goods without a sale price until the user types one. */
  specialPrice?: number;
  /** The quantity from which the price applies. */
  minAmount?: number;
  ladderPrice1?: number;
  ladderPrice2?: number;
  ladderPrice3?: number;
}

/** Special prices above a certain quantity. */
export interface QuantityOffer extends Promotion<QuantityLine> {
  type: QuantityType;
  priceType: QuantityWay;
  scopeType: QuantityScope;
  minAmount: number;
  /** Applies again for each multiple of the quantity. */
  append: boolean;
  ladder: LadderStep[];
  /** The quantities of the steps are upper limits. Only the back office can set this. */
  ladderSpecialPrice: boolean;
}

export const LADDER_PRICES = ['ladderPrice1', 'ladderPrice2', 'ladderPrice3'] as const;

/** Returns whether each line has a price for each step. */
export const hasLadderPrices = ({ type, priceType }: QuantityOffer): boolean =>
  type === 'LADDER' && priceType === 'PRICE';

/** Returns whether lines have a price for this step. */
export const isPricedStep = ({ ladder }: QuantityOffer, place: number): boolean => ladder[place]?.priceType !== 1;

/** Returns the problem of the steps. Each step needs a larger quantity than the one before; empty steps are skipped. */
export function ladderProblem(steps: readonly LadderStep[], way: QuantityWay): string | undefined {
  const filled = steps.filter(({ limitAmount }) => limitAmount);
  if (!filled.length) return $t({ defaultMessage: '请至少设置一种阶梯的起始数量' });
  const at = filled.findIndex(({ limitAmount = 0 }, i) => i > 0 && limitAmount <= (filled[i - 1]!.limitAmount ?? 0));
  if (at > 0)
    return $t({ defaultMessage: '阶梯{step}的起始数量必须大于阶梯{before}的起始数量' }, { step: at + 1, before: at });
  return way === 'DISCOUNT' && filled.some(({ discount }) => rateProblem(discount))
    ? $t({ defaultMessage: '阶梯的折扣率必须在0到1之间' })
    : undefined;
}

function lineProblem(offer: QuantityOffer): string | undefined {
  const { type, priceType, details } = offer;
  const unpriced = hasLadderPrices(offer)
    ? details.find((line) =>
        LADDER_PRICES.some((price, place) => isPricedStep(offer, place) && typeof line[price] !== 'number'),
      )
    : undefined;
  if (unpriced)
    return $t({ defaultMessage: '商品明细中{name}阶梯特价未填写，请检查' }, { name: bracketedNames([unpriced]) });
  const problem = priceType === 'PRICE' && type !== 'LADDER' ? pricesProblem(details) : undefined;
  if (problem) return problem;
  const open = type === 'SINGLE' ? details.filter(({ minAmount }) => !minAmount || minAmount < 0) : [];
  return open.length
    ? $t({ defaultMessage: '商品明细中{names}起始数量必须大于零' }, { names: bracketedNames(open) })
    : undefined;
}

/**
 * Returns why the type can't be changed. Categories and exclusions of an earlier range are ignored, as the user could
 * no longer remove them.
 */
export const quantityTypeIsFixed = (offer: QuantityOffer): string | undefined =>
  typeIsFixed({
    ...offer,
    itemCategory: offer.scopeType === 'CATEGORY' ? offer.itemCategory : [],
    exceptItem: offer.scopeType === 'ITEM' ? [] : offer.exceptItem,
  });

/** Returns the first problem of an over-quantity special price. */
export function quantityOfferProblem(offer: QuantityOffer): string | undefined {
  const { type, priceType, scopeType, discount, ladder, minAmount, suppliers } = offer;
  return (
    periodProblem(offer) ??
    (type !== 'LADDER' && priceType === 'DISCOUNT' ? rateProblem(discount) : undefined) ??
    membersProblem(offer) ??
    (type === 'LADDER' ? ladderProblem(ladder, priceType) : undefined) ??
    (type === 'SCOPE' && !(minAmount > 0) ? $t({ defaultMessage: '范围超量特价的起始数量必须大于0' }) : undefined) ??
    (scopeType === 'ITEM' ? (goodsProblem(offer) ?? lineProblem(offer)) : undefined) ??
    (scopeType === 'CATEGORY' ? categoryProblem(offer) : undefined) ??
    (scopeType === 'SUPPLIER' && !suppliers.length ? $t({ defaultMessage: '供应商不可以为空' }) : undefined)
  );
}
