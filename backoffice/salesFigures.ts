import type { Dayjs } from 'dayjs';
import { cents, times } from './amounts';
import type { Sales } from './sales';
import { billsOn } from './seed/bills';
import type { World } from './world';

/** Figures that several reports show. Each has the same value in all of them. */
export const withCouponPrice = ({ saleMoney, 券售价 }: Sales): number => cents(saleMoney + 券售价);
export const withCouponValue = ({ saleMoney, 消费券 }: Sales): number => cents(saleMoney + 消费券);
export const withoutTax = ({ saleMoney }: Sales): number => times(saleMoney, 0.91);
/** What tills take besides sales, and how much of it is cash. */
export const otherIncome = ({ saleMoney, onlineMoney }: Sales): number => times(saleMoney - onlineMoney, 0.01);
export const otherCash = (sales: Sales): number => times(otherIncome(sales), 0.6);

/** Returns how much of each product some branches have sold on each of these days. */
export function soldAmounts(branchNums: readonly number[], days: readonly Dayjs[]): (itemNum: number) => number[] {
  const sold = new Map<number, number[]>();
  for (const branchNum of branchNums)
    for (const [place, day] of days.entries())
      for (const { item, amount } of billsOn(branchNum, day).flatMap(({ lines }) => lines)) {
        const amounts = sold.get(item.itemNum) ?? days.map(() => 0);
        amounts[place] = times(amounts[place]! + amount, 1);
        sold.set(item.itemNum, amounts);
      }
  return (itemNum) => sold.get(itemNum) ?? days.map(() => 0);
}

/** Returns the stock of a product in some branches. */
export const stockIn = ({ storehouses, stock }: World, itemNum: number, branchNums: readonly number[]): number =>
  storehouses
    .filter(({ branchNum }) => branchNums.includes(branchNum))
    .reduce((sum, { storehouseNum }) => sum + (stock.get(`${storehouseNum}/${itemNum}`) ?? 0), 0);

/** Returns what the stock of some branches has cost. */
export const stockMoney = (world: World, branchNums: readonly number[]): number =>
  cents(
    world.goods.reduce(
      (sum, { itemNum, itemCostPrice = 0 }) => sum + cents(stockIn(world, itemNum, branchNums) * itemCostPrice),
      0,
    ),
  );
