import { pickFrom } from '#/components/picker/pickFrom';
import { shortWeekdays } from '#/services/dates/weekday';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { WEEKDAYS, type Weekday } from '#/trade/till/promotion/promotion';

export const weekdayOptions = (): Option<Weekday>[] => {
  const names = shortWeekdays();
  return WEEKDAYS.map((value, at) => ({ value, label: $t({ defaultMessage: '星期{day}' }, { day: names[at]! }) }));
};

/** Returns the names of a promotion's weekdays. */
export const activeWeekdays = (order: Record<Weekday, boolean | undefined>): string =>
  shortWeekdays()
    .filter((_, at) => order[WEEKDAYS[at]!])
    .join();

/** Lets the user choose weekdays. Returns undefined when the user cancels. */
export async function pickWeekdays(days: readonly Weekday[]): Promise<Weekday[] | undefined> {
  const value = weekdayOptions().filter((option) => days.includes(option.value));
  const chosen = (await pickFrom<[Option<Weekday>[]]>('retail/pos-promote-activities/select-week', { value }))?.[0];
  return chosen?.map((option) => option.value);
}
