import type { PageQuery } from '#/components/list/usePages';
import type { loadRows, RowsQuestion } from '#/trade/report/loadReport';
import type { ColumnSort, GroupRow } from '#/trade/report/report';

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

const amount = ({ values }: GroupRow, key: string): number => Number(values[key]) || 0;

/** Rows in the order of a column; without one they keep their own. */
export const sortedRows = (rows: readonly GroupRow[], sort: ColumnSort | undefined): GroupRow[] => {
  if (!sort) return [...rows];
  const [key, direction] = sort;
  const turn = direction === 'ASC' ? 1 : -1;
  return [...rows].sort((one, other) => turn * (amount(one, key) - amount(other, key)));
};

/** Loads the rows of a report whose answer holds all of them: they are ordered here, and there is no second page. */
export const wholeList =
  (ask: (question: RowsQuestion) => Promise<readonly GroupRow[]>): typeof loadRows =>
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
