import type { Fields } from './documents';
import type { World } from './world';

/**
 * Changes the stock of a storehouse, and that of its lots, by the lines of a document. Nothing else changes stock.
 *
 * A kind of document calls this in its `onAudit`, which a repeated request doesn't reach. Other callers take care
 * themselves that they book each document once.
 */
export function changeStock(
  { stock, lots, time }: World,
  { storehouseNum, details }: Fields,
  change: (there: number, qty: number) => number,
): void {
  for (const { itemNum, itemQty = 0, itemLotNumber, itemProductDate } of details as Fields[]) {
    const key = `${storehouseNum}/${itemNum}`;
    stock.set(key, change(stock.get(key) ?? 0, Number(itemQty)));
    if (!itemLotNumber) continue;
    const known = lots.filter((lot) => lot.itemNum === itemNum);
    const lot = known.find((each) => each.storehouseNum === storehouseNum && each.lotNumber === itemLotNumber);
    if (lot) lot.lotAmount = change(lot.lotAmount, Number(itemQty));
    else if (known[0])
      lots.push({
        ...known[0],
        storehouseNum,
        lotNumber: itemLotNumber,
        lotAmount: change(0, Number(itemQty)),
        lotProducingDate: itemProductDate || time(),
      });
  }
}
