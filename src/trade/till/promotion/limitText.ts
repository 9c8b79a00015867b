import { $t } from '#/services/text/intl';

/** How much may be sold at a special price. 0 sets no limit, and says so. */
export function limitText(limit: number | null | undefined, digits = 3): string {
  const text = digits ? (limit ?? 0).toFixed(digits) : String(limit ?? 0);
  return limit ? text : $t({ defaultMessage: '{text}（不限）' }, { text });
}
