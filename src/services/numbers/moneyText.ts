import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { round } from '#/services/numbers/round';

/** An amount of money as people read it: "1,234.50". One that nobody knows is "--"; texts, such as "***", stay. */
export function moneyText(amount: number | string | null | undefined): string {
  if (typeof amount === 'string') return amount;
  return Number.isFinite(amount) ? formatNumberWithCommas(round(amount!, 2), 2) : '--';
}

/** Puts the sign of money before a written amount, and behind its minus: "-¥5". "--" stays. */
export const withYen = (amount: number | string, sign: '¥' | '￥' = '¥'): string =>
  String(amount).replace(/^-?(?=[\d*])/, `$&${sign}`);

/** "¥1,234.50", "-¥5.00" for a loss, or "--" where nobody knows. */
export const yuanText = (amount: number | string | null | undefined): string => withYen(moneyText(amount));
