import dayjs from 'dayjs';
import type { ItemExpirationRecord, ShelfLifeLabel } from '#/trade/stock/shelfLife/itemExpirationService';

export const shelfLifeDay = (time: string): string => dayjs(time).format('YYYY-MM-DD');

/** Returns the whole days from now to the end of the given day, or 0 once the day is over. */
export function remainingDays(date: string | undefined, now = dayjs()): number {
  if (!date) return 0;
  return Math.max(0, dayjs(date).add(1, 'day').diff(now, 'day'));
}

/**
 * Returns the day that a record counts down to: the one from which its goods are sold off, or the last one of their
 * shelf life.
 */
export const lastDay = (record: ItemExpirationRecord, countsToPushSale: boolean): string | undefined =>
  countsToPushSale ? record.itemPushsaleDate : record.itemExpirationDate;

interface HandleQuestion {
  /** The production date of the last record without stock. */
  date?: string;
  /** Whether there are more records without stock. */
  hasMore: boolean;
}

/** Returns the question about records without stock, which is asked before the records of a product are handled. */
export function handleQuestion(records: readonly ItemExpirationRecord[]): HandleQuestion | undefined {
  const soldOut = records.filter(({ itemHasInventory }) => !itemHasInventory);
  const dates = soldOut
    .filter(({ itemExpirationDate }) => itemExpirationDate)
    .map(({ itemProducingDate }) => shelfLifeDay(itemProducingDate));
  if (dates.length) return { date: dates.at(-1), hasMore: dates.length > 1 };
  const isChanged = soldOut.some(({ itemHasInventoryCompare }) => itemHasInventoryCompare);
  return isChanged ? { hasMore: false } : undefined;
}

export const LABEL_COLORS: Record<ShelfLifeLabel, { background: string; text: string }> = {
  过期: { background: '#000', text: '#fff' },
  预警: { background: '#f5222d', text: '#fff' },
  催销: { background: '#fadb14', text: '#000' },
  临期: { background: '#8c8c8c', text: '#fff' },
};
