import dayjs from 'dayjs';
import { showLotNumber } from '#/services/goods/isLotItem';
import { newLotNumber } from '#/services/goods/newLotNumber';
import type { ReceiveOrderLine } from '#/trade/purchase/receipt/receipt';

const DAY = 'YYYY-MM-DD';

interface Shelf {
  /** Days that the goods keep; 0 for goods that don't go off. */
  validPeriod: number;
  /** How the account set numbers its lots. */
  lotRule: string | undefined;
  now: Date;
}

/** Lots are named after the day on which they were made; some account sets add the time at which they are entered. */
function lotOf(productDate: string, { lotRule, now }: Shelf): string {
  const time = newLotNumber(now, lotRule).slice('YYYYMMDD'.length);
  return dayjs(productDate).format('YYYYMMDD') + time;
}

export const expiryOf = (productDate: string | undefined, validPeriod: number): string | undefined =>
  productDate ? dayjs(productDate).add(validPeriod, 'day').format(DAY) : undefined;

/** A new production date always names a new lot. */
export const withReceiptProductDate = (line: ReceiveOrderLine, date: string, shelf: Shelf): ReceiveOrderLine => ({
  ...line,
  itemProductDate: date,
  itemLotNumber: lotOf(date, shelf),
});

/** A new expiry keeps the lot that is there, except where goods are costed on average and lots are but dates. */
export function withExpiry(line: ReceiveOrderLine, expiry: string, shelf: Shelf): ReceiveOrderLine {
  const itemProductDate = dayjs(expiry).subtract(shelf.validPeriod, 'day').format(DAY);
  const needsLot = showLotNumber(line.itemCostMode) && !line.itemLotNumber;
  const isNamedAnew = needsLot || line.itemCostMode === '加权平均法';
  return { ...line, itemProductDate, ...(isNamedAnew && { itemLotNumber: lotOf(itemProductDate, shelf) }) };
}
