import { $t } from '#/services/text/intl';

/** Returns the limit of pieces at a special price. For 0 the text says that there is no limit. */
export function limitText(limit: number | null | undefined, digits = 3): string {
  const text = digits ? (limit ?? 0).toFixed(digits) : String(limit ?? 0);
  return limit ? text : $t({ defaultMessage: '{text}（不限）' }, { text });
}
