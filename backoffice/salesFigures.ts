import type { Dayjs } from 'dayjs';
import { cents, times } from './amounts';
import { COUPONS, partOf, type Sales, salesOf, salesTotal, WAYS } from './seed/sales';
import { marksOf, partOfGoods } from './shares';
import type { World } from './world';

/** Figures that several reports show. Each has the same value in all of them. */
export const withCouponPrice = ({ saleMoney }: Pick<Sales, 'saleMoney'>): number =>
  times(saleMoney, 1 + COUPONS.券售价);
export const withCouponValue = ({ saleMoney }: Sales): number => times(saleMoney, 1 + COUPONS.消费券);
export const withoutTax = ({ saleMoney }: Sales): number => times(saleMoney, 0.91);
/** What shops earn on the goods that the centre sends them. */
export const distributionProfit = ({ saleMoney }: Sales): number => times(saleMoney, 0.15);
export const otherIncome = ({ saleMoney }: Sales): number => times(saleMoney, 0.01);

const ALL = 1 + COUPONS.消费券 + COUPONS.券售价;
const marks = new Map([
  ...marksOf(WAYS),
  ['消费券', [1, 1 + COUPONS.消费券]] as const,
  ['券售价', [1 + COUPONS.消费券, ALL]] as const,
]);
/** All ways to pay, with the coupons. */
export const allWays = [...marks.keys()];

/** Returns what was paid in one way, or in all ways. */
export const paidIn = (sales: Sales, way?: string): Sales => partOf(sales, ...(marks.get(way ?? '') ?? [0, ALL]));

/** Returns how many pieces of a product some branches have sold on each of these days. */
export function soldPieces(itemNum: number, branchNums: readonly number[], days: readonly Dayjs[]): number[] {
  const part = partOfGoods(itemNum);
  return days.map(
    (day) => salesTotal(branchNums.map((branchNum) => partOf(salesOf(branchNum, day), ...part))).saleAmount,
  );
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
