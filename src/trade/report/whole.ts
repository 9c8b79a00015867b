import type { PageQuery } from '#/components/list/loadedPages';
import { numberOf } from '#/trade/report/figureText';
import type { ColumnSort, GroupRow, Report, RowsQuestion } from '#/trade/report/report';

/** Cards, chart and lists that ask the same at the same moment share one request. */
export function together<Sent, Answer>(ask: (sent: Sent) => Promise<Answer>): (sent: Sent) => Promise<Answer> {
  const running = new Map<string, Promise<Answer>>();
  return (sent) => {
    const key = JSON.stringify(sent);
    const known = running.get(key);
    if (known) return known;
    const answer = ask(sent).finally(() => running.delete(key));
    running.set(key, answer);
    return answer;
  };
}

/** Rows in the order of a column; without one they keep their own. */
const sortedRows = (rows: readonly GroupRow[], sort: ColumnSort | undefined): GroupRow[] => {
  if (!sort) return [...rows];
  const [key, direction] = sort;
  const turn = direction === 'ASC' ? 1 : -1;
  return [...rows].sort((one, other) => turn * (numberOf(one.values[key]) - numberOf(other.values[key])));
};

/**
 * Gives rows their places in the whole list by a figure. These are known where the largest come first, or where all rows
 * are here. What a search of the back office has found doesn't tell them.
 */
export function withPlaces(
  rows: readonly GroupRow[],
  { page: { page, limit }, sort }: Pick<RowsQuestion, 'page' | 'sort'>,
  figure: string | undefined,
): GroupRow[] {
  if (!figure) return [...rows];
  const isByWorth = sort?.[0] === figure && sort[1] === 'DESC';
  if (!isByWorth && (page > 1 || rows.length >= limit)) return [...rows];
  const ordered = isByWorth ? rows : sortedRows(rows, [figure, 'DESC']);
  const before = page > 1 ? (page - 1) * limit : 0;
  const places = new Map(ordered.map((row, index) => [row, before + index + 1]));
  return rows.map((row) => ({ ...row, place: places.get(row) }));
}

/** Loads the rows of a report whose answer holds all of them: they are ordered here, and there is no second page. */
export const wholeList =
  (ask: (question: RowsQuestion) => Promise<readonly GroupRow[]>): NonNullable<Report['loadRows']> =>
  async (_, question) =>
    question.page.page > 1 ? [] : sortedRows(await ask(question), question.sort);

/** All rows of a report that comes in pages, for those that are added up or ordered here. */
export async function allPages<Row>(fetch: (page: PageQuery) => Promise<readonly Row[]>, limit = 500): Promise<Row[]> {
  const rows: Row[] = [];
  for (let page = 1; ; page += 1) {
    const next = await fetch({ page, limit });
    rows.push(...next);
    if (next.length < limit) return rows;
  }
}
