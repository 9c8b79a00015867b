import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { round } from '#/services/numbers/round';

/**
 * Returns a price as a text: "1,234.50". The price of a small unit keeps up to four decimals: "0.3333". An unknown one
 * is "--"; texts, such as "***", stay.
 */
export function unitPriceText(price: number | string | null | undefined): string {
  if (typeof price === 'string') return price;
  if (!Number.isFinite(price)) return '--';
  const shown = round(price!, 4);
  return formatNumberWithCommas(shown, Math.max(2, String(shown).split('.')[1]?.length ?? 0));
}

/** Returns the price of one unit: "¥5.00/箱". The price of goods without a unit stands alone. */
export const perUnit = (price: string, unit: string | null | undefined): string => (unit ? `${price}/${unit}` : price);
