import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** Returns the part of the price that a customer pays: 0.85 is "8.5折". */
export const rateText = (rate: number): string =>
  $t({ defaultMessage: '{rate}折' }, { rate: round(product(rate, 10), 1).toFixed(1) });

/** Returns a typed rate with its meaning: "0.8（8.0折）". */
export function explainedRate(rate: number | null | undefined): string {
  if (!rate) return rate === 0 ? '0' : '--';
  return $t({ defaultMessage: '{typed}（{meaning}）' }, { typed: rate, meaning: rateText(rate) });
}
