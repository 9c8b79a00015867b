import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';

type Amount = number | string | null | undefined;

/** Money as accounts show it: "1,000", or "1,234.50" where there is a fraction. "-" when no amount is known. */
export function numberPrecision(value: Amount): string {
  const amount = value === null || value === '' ? Number.NaN : Number(value);
  return Number.isFinite(amount) ? formatNumberWithCommas(amount, Number.isInteger(amount) ? 0 : 2) : '-';
}

/** The payment side counts in fen. */
export const percentToYuan = (fen: Amount): number => Number(fen) / 100;
