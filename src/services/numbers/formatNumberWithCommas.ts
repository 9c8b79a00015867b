import { Big } from 'big.js';

/** Returns a number as a text such as "1,234.50". Other values are returned unchanged. */
export function formatNumberWithCommas<Value>(value: Value, digits = 2): string | Exclude<Value, number> {
  if (typeof value !== 'number' || !Number.isFinite(value)) return value as Exclude<Value, number>;
  // "-0.00" would read as a loss.
  const text = new Big(value).toFixed(digits).replace(/^-(?=[0.]+$)/, '');
  return text.replace(/^-?\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','));
}
