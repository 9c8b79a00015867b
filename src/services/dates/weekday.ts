import dayjs from 'dayjs';
import { $t } from '#/services/text/intl';

const names = () => [
  $t({ defaultMessage: '周日' }),
  $t({ defaultMessage: '周一' }),
  $t({ defaultMessage: '周二' }),
  $t({ defaultMessage: '周三' }),
  $t({ defaultMessage: '周四' }),
  $t({ defaultMessage: '周五' }),
  $t({ defaultMessage: '周六' }),
];

/** The name of a day's weekday. */
export const weekday = (day: string): string => names()[dayjs(day).day()] ?? '';

/** Monday first. */
export const weekdayNames = (): string[] => {
  const [sunday, ...others] = names();
  return [...others, sunday!];
};

/** Returns short names such as "一,三", Monday first. In Chinese the last character is enough. */
export const shortWeekdays = (): string[] => weekdayNames().map((name) => name.replace(/^[周週]/, ''));
