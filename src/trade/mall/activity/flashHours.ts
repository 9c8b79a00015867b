import { pickFrom } from '#/components/picker/pickFrom';
import { $t } from '#/services/text/intl';
import { fromTenths } from '#/trade/mall/activity/rate';

/** An hour of the day at which goods are sold. */
export interface FlashHourDiscount {
  /** From 0 to 23. */
  hour: number;
  /** The share of the price to pay in this hour, from 0.01 to 1. Without it there is no discount. */
  discount?: number | null;
  /** Hours that the user has only looked at have an entry, too, until the choice is handed back. */
  checked?: boolean;
}

export const hourName = (hour: number): string => $t({ defaultMessage: '{hour}点' }, { hour });
export const hourNames = (hours: readonly FlashHourDiscount[] = []): string =>
  hours.map(({ hour }) => hourName(hour)).join(',');

/** Changes the entry of an hour, or adds one at the end. */
export const withHour = (
  hours: readonly FlashHourDiscount[],
  hour: number,
  change: Partial<FlashHourDiscount>,
): FlashHourDiscount[] =>
  hours.some((each) => each.hour === hour)
    ? hours.map((each) => (each.hour === hour ? { ...each, ...change } : each))
    : [...hours, { hour, checked: false, ...change }];

const [LEAST, MOST] = [0.1, 10];
/** Converts a typed discount in tenths into the stored share. 0 means no discount. */
export const discountOf = (typed: number | null): number | null =>
  typed ? fromTenths(Math.min(Math.max(typed, LEAST), MOST)) : null;

export const pickFlashHours = async (value: readonly FlashHourDiscount[]): Promise<FlashHourDiscount[] | undefined> =>
  (await pickFrom<[FlashHourDiscount[]]>('zorvane/zorvane-flashsale-promotion/flash-hours', { value }))?.[0];
