import { round } from '#/services/round';

const formats = new Map<number, Intl.NumberFormat>();

/** Making a formatter takes long, and reports format thousands of figures. */
function formatOf(digits: number): Intl.NumberFormat {
  const known = formats.get(digits);
  if (known) return known;
  const made = new Intl.NumberFormat('en-US', { minimumFractionDigits: digits, maximumFractionDigits: digits });
  formats.set(digits, made);
  return made;
}

/** 1234.5 is 1,234.50. What isn't a number stays as it is. */
export const formatNumberWithCommas = <Value>(value: Value, digits = 2): string | Exclude<Value, number> =>
  typeof value === 'number' && Number.isFinite(value)
    ? formatOf(digits).format(round(value, digits) || 0)
    : (value as Exclude<Value, number>);
