import { cents, times } from './amounts';
import type { Sales } from './sales';

/** Figures that several reports show. Each has the same value in all of them. */
export const withCouponPrice = ({ saleMoney, 券售价 }: Sales): number => cents(saleMoney + 券售价);
export const withCouponValue = ({ saleMoney, 消费券 }: Sales): number => cents(saleMoney + 消费券);
export const withoutTax = ({ saleMoney }: Sales): number => times(saleMoney, 0.91);
/** What tills take besides sales, and how much of it is cash. */
export const otherIncome = ({ saleMoney, onlineMoney }: Sales): number => times(saleMoney - onlineMoney, 0.01);
export const otherCash = (sales: Sales): number => times(otherIncome(sales), 0.6);
