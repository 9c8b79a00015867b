import type { Total } from '#/documents/list/DocumentTotals';
import { round } from '#/services/numbers/round';
import type { AuthoritySpec } from '#/services/rights/authority';

/** The money of all documents that a list finds, also of those on later pages. Every row carries it. */
export const moneyOfAll = <Row>(
  title: string,
  read: (row: Row) => number | null | undefined,
  authority: AuthoritySpec,
): Total<readonly Row[]> => ({
  title,
  of: ([first]) => round((first && read(first)) || 0, 2, 'halfUp'),
  authority,
});
