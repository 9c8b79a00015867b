import dayjs from 'dayjs';
import { showLotNumber } from '#/services/goods/isLotItem';
import { newLotNumber } from '#/services/goods/newLotNumber';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';

const DAY = 'YYYY-MM-DD';

interface Shelf {
  /** The shelf life in days; 0 for goods without one. */
  validPeriod: number;
  /** The account set's rule for lot numbers. */
  lotRule: string | undefined;
  now: Date;
}

/** Returns a lot number made of the production date. Some account sets add the time of entry. */
function lotOf(productDate: string, { lotRule, now }: Shelf): string {
  const time = newLotNumber(now, lotRule).slice('YYYYMMDD'.length);
  return dayjs(productDate).format('YYYYMMDD') + time;
}

export const expiryOf = (productDate: string | undefined, validPeriod: number): string | undefined =>
  productDate ? dayjs(productDate).add(validPeriod, 'day').format(DAY) : undefined;

/** Sets the production date and a new lot number. */
export const withReceiptProductDate = (line: ReceiveOrderLine, date: string, shelf: Shelf): ReceiveOrderLine => ({
  ...line,
  itemProductDate: date,
  itemLotNumber: lotOf(date, shelf),
});

/**
 * Sets the production date by the expiry. An existing lot number stays, except for goods costed on average, whose lots
 * only name the date.
 */
export function withExpiry(line: ReceiveOrderLine, expiry: string, shelf: Shelf): ReceiveOrderLine {
  const itemProductDate = dayjs(expiry).subtract(shelf.validPeriod, 'day').format(DAY);
  const needsLot = showLotNumber(line.itemCostMode) && !line.itemLotNumber;
  const isNamedAnew = needsLot || line.itemCostMode === '加权平均法';
  return { ...line, itemProductDate, ...(isNamedAnew && { itemLotNumber: lotOf(itemProductDate, shelf) }) };
}
