import { goods, type SeedGoods } from './seed/goods';
import type { Part } from './seed/sales';

/** Shares of the whole by name. Their sum is 1. */
export type Shares = Readonly<Record<string, number>>;

/** Puts the parts side by side, so that they add up to the whole. */
export function marksOf(shares: Shares): Map<string, readonly [from: number, to: number]> {
  let passed = 0;
  return new Map(
    Object.entries(shares).map(([name, share], place, { length }) => {
      const from = passed;
      passed = place === length - 1 ? 1 : passed + share;
      return [name, [from, passed]];
    }),
  );
}

/** Divides all sales among the goods by their weight. Returns what finds the marks of a product. */
function marksBy(weight: (item: SeedGoods) => number) {
  const total = goods.reduce((sum, item) => sum + weight(item), 0);
  const marks = marksOf(Object.fromEntries(goods.map((item) => [item.itemNum, weight(item) / total])));
  return ({ itemNum }: SeedGoods) => marks.get(String(itemNum))!;
}

/** Some goods sell better than others. */
const popularity = ({ itemNum }: SeedGoods): number => 1 + ((itemNum * 7919) % 97);
const money = marksBy(popularity);
/** More pieces of cheap goods are sold, and some goods earn less. */
const saleAmount = marksBy((item) => popularity(item) / (item.itemRegularPrice || 10));
const saleProfit = marksBy((item) => popularity(item) * (item.itemNum % 3 ? 1 : 0.4));

const parts = new Map<number, Part>(
  goods.map((item) => [item.itemNum, [...money(item), { saleAmount: saleAmount(item), saleProfit: saleProfit(item) }]]),
);

/** Returns the part of a product in all sales. Goods that users add have none, so that earlier figures stay. */
export const partOfGoods = (itemNum: number): Part => parts.get(itemNum) ?? [0, 0];
