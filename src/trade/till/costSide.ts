import { difference, product, quotient, round } from '#/services/numbers/round';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { eitherRight, may } from '#/services/rights/may';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';

/** Returns whether the account set hides purchase costs from the user's branch. */
export function isNotQzBranchCenter(): boolean {
  return hasFeature('hiddenCost') && getSession().user.branchNum !== HEAD_OFFICE;
}

const mayAsk = (price: string, privilege: string): boolean =>
  !isNotQzBranchCenter() && may(eitherRight(privilege, `档案设置-商品档案-基础商品档案-${price}-查询`, 'BASE_MIX'));

const seesTransferPrice = (): boolean => mayAsk('配送价', '商品档案配送价查询');
export const seesPurchasePrice = (): boolean => mayAsk('进货价', '商品档案进货价格查看');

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
