import { keyWithUnit } from '#/services/documents/lineKey';
import { bookedMoney } from '#/services/documents/lineMoney';
import { sum } from '#/services/numbers/round';
import type { ReceivedLine, ReceivedOrder } from '#/trade/transfer/in/receivedLine';

const withDate = (dates: string | undefined, date: string | undefined): string | undefined => {
  if (!date || !dates) return dates || date;
  return dates.includes(date) ? dates : `${dates},${date}`;
};

/** Merges the lines of several orders for a review, which counts in use units. */
export function mergeForReview(orders: ReceivedOrder[]): ReceivedLine[] {
  const merged = new Map<string, ReceivedLine>();
  for (const line of orders.flatMap(({ details }) => details)) {
    const key = keyWithUnit(line);
    const known = merged.get(key);
    const itemUseQty = sum([known?.itemUseQty, line.itemUseQty]);
    merged.set(
      key,
      known
        ? {
            ...known,
            itemUseQty,
            itemQty: sum([known.itemQty, line.itemQty]),
            itemMoney: sum([bookedMoney(known), bookedMoney(line)]),
            maxItemUseQty: itemUseQty,
            checkUseQty: sum([known.checkUseQty, line.checkUseQty]),
            itemProducingDate: withDate(known.itemProducingDate, line.itemProducingDate),
          }
        : line,
    );
  }
  return [...merged.values()];
}
