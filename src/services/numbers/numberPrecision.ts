import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';

type Amount = number | string | null | undefined;

/** Returns money in the form of accounts: "1,000", or "1,234.50" with a fraction. An unknown amount is "-". */
export function numberPrecision(value: Amount): string {
  const amount = value === null || value === '' ? Number.NaN : Number(value);
  return Number.isFinite(amount) ? formatNumberWithCommas(amount, Number.isInteger(amount) ? 0 : 2) : '-';
}

/** Converts fen, which the payment service uses, to yuan. */
export const percentToYuan = (fen: Amount): number => Number(fen) / 100;
