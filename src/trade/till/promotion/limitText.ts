import { $t } from '#/services/text/intl';

/** How much of a product a bill may hold at its special price. 0 sets no limit, and says so. */
export function limitText(limit: number | null | undefined): string {
  const text = (limit ?? 0).toFixed(3);
  return limit ? text : $t({ defaultMessage: '{text}（不限）' }, { text });
}
