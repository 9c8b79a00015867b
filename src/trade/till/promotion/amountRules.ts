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

/** A reward for bills of a certain money. */
export interface AmountOffer extends Promotion, Repeated {
  name: string;
  type: AmountReward;
  /** What the bill has to come to. */
  billMoney: number;
  assignedType: AmountScope;
  /** What is taken off, and the most that is taken off one bill. */
  discountMoney: number;
  totalDiscount: number;
}

/** The first thing that is wrong with an over-amount discount. */
export const amountProblem = (offer: AmountOffer): string | undefined =>
  periodProblem(offer) ??
  (offer.type === 'DISCOUNT' ? rateProblem(offer.discount) : undefined) ??
  membersProblem(offer) ??
  (offer.assignedType === 'ITEM' ? goodsProblem(offer) : undefined) ??
  (offer.assignedType === 'CATEGORY' ? categoryProblem(offer) : undefined);
