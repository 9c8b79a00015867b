import { difference, product, quotient, round } from '#/services/numbers/round';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import { mayPrice } from '#/trade/goods/company/productContext';

/** Returns whether the account set hides purchase costs from the user's branch. */
export function isNotQzBranchCenter(): boolean {
  return hasFeature('hiddenCost') && getSession().user.branchNum !== HEAD_OFFICE;
}

const seesTransferPrice = (): boolean => !isNotQzBranchCenter() && mayPrice('配送价', '查询');
export const seesPurchasePrice = (): boolean => !isNotQzBranchCenter() && mayPrice('进货价', '查询');

const HIDDEN = '***';
const NONE = '--';

/** Returns the price with two decimals. */
export const priceText = (price: number | null | undefined): string =>
  typeof price === 'number' ? round(price, 2).toFixed(2) : NONE;
export const transferPriceText = (price: number | null | undefined): string =>
  seesTransferPrice() ? priceText(price) : HIDDEN;
export const purchasePriceText = (price: number | null | undefined): string =>
  seesPurchasePrice() ? priceText(price) : HIDDEN;

/** Returns the margin of a price over its cost, in percent of the price. */
export const marginRate = (price: number, cost: number): string =>
  `${round(product(quotient(difference(price, cost), price), 100), 2).toFixed(2)}%`;

/** Returns the margin over the transfer price, hidden without the right to see that price. */
export function marginText(price: number | undefined, transferPrice: number | undefined): string {
  if (!seesTransferPrice()) return HIDDEN;
  if (!price || typeof transferPrice !== 'number') return NONE;
  return marginRate(price, transferPrice);
}
