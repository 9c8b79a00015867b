import type { Fields } from './documents';
import type { World } from './world';

/** Changes the stock of a storehouse by the lines of an audited document. */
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
