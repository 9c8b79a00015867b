import dayjs, { type Dayjs } from 'dayjs';
import type { WheelSet } from '#/components/wheel/wheelSet';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

export type DatePrecision = 'year' | 'month' | 'day' | 'minute';

export interface DateLimits {
  minDate?: Date | string | Dayjs;
  /** `today` is read when the wheels open, as their row may be on the screen past midnight. */
  maxDate?: Date | string | Dayjs | 'today';
}

const WHEELS: Record<DatePrecision, number> = { year: 1, month: 2, day: 3, minute: 5 };
/** The number of years on offer before and after the present one, without limits. */
const YEARS = 50;

const LABELS = [
  (value: string) => $t({ defaultMessage: '{value}年' }, { value }),
  (value: string) => $t({ defaultMessage: '{value}月' }, { value }),
  (value: string) => $t({ defaultMessage: '{value}日' }, { value }),
  (value: string) => $t({ defaultMessage: '{value}时' }, { value }),
  (value: string) => $t({ defaultMessage: '{value}分' }, { value }),
];

const names = () => [
  $t({ defaultMessage: '年' }),
  $t({ defaultMessage: '月' }),
  $t({ defaultMessage: '日' }),
  $t({ defaultMessage: '时' }),
  $t({ defaultMessage: '分' }),
];

const parts = (date: Dayjs): number[] => [date.year(), date.month() + 1, date.date(), date.hour(), date.minute()];
const lastDay = (year: number, month: number): number => new Date(year, month, 0).getDate();

const earliest = ({ minDate }: DateLimits): Dayjs =>
  minDate ? dayjs(minDate) : dayjs().subtract(YEARS, 'year').startOf('year');
function latest({ maxDate }: DateLimits): Dayjs {
  if (maxDate === 'today') return dayjs();
  return maxDate ? dayjs(maxDate) : dayjs().add(YEARS, 'year').endOf('year');
}

/** Returns the date, or the limit that it exceeds. */
function within(date: Dayjs, limits: DateLimits): Dayjs {
  if (date.isBefore(earliest(limits))) return earliest(limits);
  return date.isAfter(latest(limits)) ? latest(limits) : date;
}

/** The wheels for a date: year, month, day, hour and minute, as far as the precision goes. */
export function dateWheels(precision: DatePrecision, limits: DateLimits = {}): WheelSet<number> {
  const first = parts(earliest(limits));
  const last = parts(latest(limits));
  const lists = new Map<string, readonly Option<number>[]>();

  // Caches the lists of options, because they are needed on every movement of a wheel.
  const list = (unit: number, from: number, to: number) => {
    const key = `${unit} ${from} ${to}`;
    const options =
      lists.get(key) ??
      Array.from({ length: Math.max(to - from + 1, 0) }, (_, row) => {
        const value = from + row;
        return { value, label: LABELS[unit]!(String(value).padStart(2, '0')) };
      });
    lists.set(key, options);
    return options;
  };

  return {
    count: WHEELS[precision],
    options: (before) => {
      const unit = before.length;
      const ends = [0, 12, unit === 2 ? lastDay(before[0]!, before[1]!) : 0, 23, 59];
      const isFirst = before.every((value, place) => value === first[place]);
      const isLast = before.every((value, place) => value === last[place]);
      return list(unit, isFirst ? first[unit]! : unit < 3 ? 1 : 0, isLast ? last[unit]! : ends[unit]!);
    },
    nearest: (options, wanted) => (wanted < options[0]!.value ? 0 : options.length - 1),
    names: names(),
  };
}

/** Returns the values of the wheels for a date. */
export const toWheels = (date: Dayjs, precision: DatePrecision, limits: DateLimits = {}): number[] =>
  parts(within(date, limits)).slice(0, WHEELS[precision]);

/** Returns the date with the values of the wheels. Parts without a wheel are kept. */
export function fromWheels(date: Dayjs, shown: readonly number[], limits: DateLimits = {}): Dayjs {
  const own = parts(date);
  const [year, month, day, hour, minute] = own.map((value, unit) => shown[unit] ?? value) as [
    number,
    number,
    number,
    number,
    number,
  ];
  const chosen = date
    .date(1)
    .year(year)
    .month(month - 1)
    .date(Math.min(day, lastDay(year, month)))
    .hour(hour)
    .minute(minute);
  return within(chosen, limits);
}
