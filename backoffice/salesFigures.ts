import { average, cents, percent, times } from './amounts';
import type { Sales } from './sales';

/** Figures that several reports show. Each has the same value in all of them. */
export const withCouponPrice = ({ saleMoney, 券售价 }: Sales): number => cents(saleMoney + 券售价);
export const withCouponValue = ({ saleMoney, 消费券 }: Sales): number => cents(saleMoney + 消费券);
export const withoutTax = ({ saleMoney }: Sales): number => times(saleMoney, 0.91);
export const offlineMoney = ({ saleMoney, onlineMoney }: Sales): number => cents(saleMoney - onlineMoney);
/** What a customer pays for a purchase on average. */
export const orderPrice = ({ saleMoney, saleOrderCount }: Sales): number => average(saleMoney, saleOrderCount);
export const memberOrderPrice = ({ memberMoney, memberOrderCount }: Sales): number =>
  average(memberMoney, memberOrderCount);
/** What a piece or a kilogram was sold for on average. */
export const unitPrice = ({ saleMoney, saleAmount }: Sales): number => average(saleMoney, saleAmount);
/** What the sold goods have cost the shop. */
export const costOfSales = ({ saleMoney, saleProfit }: Sales): number => cents(saleMoney - saleProfit);
export const profitRate = ({ saleProfit, saleMoney }: Sales): number => percent(saleProfit, saleMoney);
/** What tills take besides sales, and how much of it is cash. */
export const otherIncome = ({ saleMoney, onlineMoney }: Sales): number => times(saleMoney - onlineMoney, 0.01);
export const otherCash = (sales: Sales): number => times(otherIncome(sales), 0.6);
/** Returns the target of a shop, from what it has reached in the compared period. */
export const targetAfter = (before: number): number => before * 1.05;
/** What customers have paid less than the usual prices, and how much of it cashiers' managers have granted. */
export const discountOf = ({ saleMoney }: Sales): number => times(saleMoney, 0.06);
export const managersDiscount = ({ saleMoney }: Sales): number => times(saleMoney, 0.002);
