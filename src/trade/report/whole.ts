import type { PageQuery } from '#/components/list/loadedPages';
import { numberOf } from '#/trade/report/figureText';
import type { ColumnSort, GroupRow, Report, RowsQuestion } from '#/trade/report/report';

/** Returns the rows sorted by a column, or in their own order without `sort`. */
const sortedRows = (rows: readonly GroupRow[], sort: ColumnSort | undefined): GroupRow[] => {
  if (!sort) return [...rows];
  const [key, direction] = sort;
  const turn = direction === 'ASC' ? 1 : -1;
  return [...rows].sort((one, other) => turn * (numberOf(one.values[key]) - numberOf(other.values[key])));
};

/** Returns the rows of a page with their places in the list. */
export function withPlaces(rows: readonly GroupRow[], { page, limit }: PageQuery): GroupRow[] {
  const before = page > 1 ? (page - 1) * limit : 0;
  return rows.map((row, index) => ({ ...row, place: before + index + 1 }));
}

/**
 * Returns a loader for reports whose reply has all rows. They are sorted on the device, and there is no second page.
 */
export const wholeList =
  (ask: (question: RowsQuestion) => Promise<readonly GroupRow[]>): NonNullable<Report['loadRows']> =>
  async (_, question) =>
    question.page.page > 1 ? [] : sortedRows(await ask(question), question.sort);

/** Loads all pages of a report whose rows are added up or sorted on the device. */
export async function allPages<Row>(fetch: (page: PageQuery) => Promise<readonly Row[]>, limit = 500): Promise<Row[]> {
  const rows: Row[] = [];
  for (let page = 1; ; page += 1) {
    const next = await fetch({ page, limit });
    rows.push(...next);
    if (next.length < limit) return rows;
  }
}
