import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { round } from '#/services/numbers/round';

/** Returns an amount of money as a text: "1,234.50". An unknown one is "--"; texts, such as "***", stay. */
export function moneyText(amount: number | string | null | undefined): string {
  if (typeof amount === 'string') return amount;
  return Number.isFinite(amount) ? formatNumberWithCommas(round(amount!, 2), 2) : '--';
}

/** Adds the sign of money, after a minus: "-¥5". "--" stays. */
export const withYen = (amount: number | string, sign: '¥' | '￥' = '¥'): string =>
  String(amount).replace(/^-?(?=[\d*])/, `$&${sign}`);

/** Returns "¥1,234.50", "-¥5.00" for a loss, or "--" for an unknown amount. */
export const yuanText = (amount: number | string | null | undefined): string => withYen(moneyText(amount));
