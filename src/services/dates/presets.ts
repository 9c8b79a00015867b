/** The days that a date filter offers. Filters, settings and links hold these numbers. */
export const PRESET = {
  threeDays: 1,
  week: 2,
  month: 3,
  today: 4,
  thisWeek: 5,
  thisMonth: 6,
  lastMonth: 7,
  thisQuarter: 8,
  lastQuarter: 9,
  tomorrow: 10,
  dayAfterTomorrow: 11,
  yesterday: 12,
  fifteenDays: 13,
};
