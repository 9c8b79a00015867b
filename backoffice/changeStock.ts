import type { Fields } from './documents';
import type { World } from './world';

/** Puts what an audited document says into the stock of its storehouse. */
export function changeStock(
  { stock }: World,
  { storehouseNum, details }: Fields,
  change: (there: number, qty: number) => number,
): void {
  for (const { itemNum, itemQty = 0 } of details as Fields[]) {
    const key = `${storehouseNum}/${itemNum}`;
    stock.set(key, change(stock.get(key) ?? 0, Number(itemQty)));
  }
}
