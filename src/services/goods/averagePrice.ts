import Big from 'big.js';
import '#/services/numbers/round';

interface Policy {
  /** The quantity at the policy price. The rest costs the standard price. */
  limit: number;
  policyPrice: number;
  standardPrice: number;
}

/** Returns the average price of one unit if a policy only covers a part of the quantity. */
export const averagePrice = (quantity: number, { limit, policyPrice, standardPrice }: Policy): number =>
  new Big(limit).times(policyPrice).plus(new Big(quantity).minus(limit).times(standardPrice)).div(quantity).toNumber();
