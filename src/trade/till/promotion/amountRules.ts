import type { Promotion, Repeated } from '#/trade/till/promotion/promotion';
import {
  categoryProblem,
  goodsProblem,
  membersProblem,
  periodProblem,
  rateProblem,
} from '#/trade/till/promotion/promotionChecks';

export type AmountReward = 'DISCOUNT' | 'MONEY' | 'LADDER_MONEY';
export type AmountScope = 'ITEM' | 'CATEGORY' | 'WHOLE';

/** A discount for bills above a certain amount. */
export interface AmountOffer extends Promotion, Repeated {
  name: string;
  type: AmountReward;
  /** The smallest amount of the bill. */
  billMoney: number;
  assignedType: AmountScope;
  /** The discount, and its largest total for one bill. */
  discountMoney: number;
  totalDiscount: number;
}

/** Returns the first problem of an over-amount discount. */
export const amountProblem = (offer: AmountOffer): string | undefined =>
  periodProblem(offer) ??
  (offer.type === 'DISCOUNT' ? rateProblem(offer.discount) : undefined) ??
  membersProblem(offer) ??
  (offer.assignedType === 'ITEM' ? goodsProblem(offer) : undefined) ??
  (offer.assignedType === 'CATEGORY' ? categoryProblem(offer) : undefined);
