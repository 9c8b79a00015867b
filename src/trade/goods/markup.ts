import { difference, product, quotient, sum } from '#/services/numbers/round';

/** A markup is a percentage of the cost price (1, the default) or an amount above it (2). */
export const BY_AMOUNT = 2;

interface Markup {
  cost?: number;
  type?: number;
}

/** Returns the price with a markup. */
export const priceWithMarkup = (markup: number, { cost = 0, type }: Markup): number =>
  type === BY_AMOUNT ? sum([cost, markup]) : sum([cost, quotient(product(cost, markup), 100)]);

/** Whether a typed markup makes a price. A percentage of a cost that isn't known yet would make the price 0. */
export const makesPrice = ({ cost, type }: Markup): boolean => !!cost || type === BY_AMOUNT;

/** Returns the markup of a price, or 0 without a cost price. */
export function markupOf(price: number, { cost = 0, type }: Markup): number {
  if (cost <= 0) return 0;
  const above = difference(price, cost);
  return type === BY_AMOUNT ? above : quotient(product(above, 100), cost);
}

/** Returns the profit rate of a sale price in percent, without rounding. */
export const grossRate = (price: number, base = 0): number =>
  price ? quotient(product(difference(price, base), 100), price) : 0;

/**
 * Returns the sale price for a profit rate. Undefined above 100 percent, which no price can reach, and for goods whose
 * cost isn't known yet, as they would be sold for 0.
 */
export function priceAtGrossRate(rate: number, base = 0): number | undefined {
  if (rate > 100 || !base) return undefined;
  return rate === 100 ? base : quotient(base, difference(1, quotient(rate, 100)));
}
