const PAGE = 200;

/**
 * All rows of a list of the fund server, or those up to the page that holds a wanted one. The server may cut pages shorter
 * than they were asked for, so only one that brings nothing new is the last.
 */
export async function readPages<Row extends { id: string }>(
  find: (paging: { page: number; size: number }) => Promise<readonly Row[]>,
  isWanted: (row: Row) => boolean = () => false,
): Promise<Row[]> {
  const rows = new Map<string, Row>();
  for (let page = 1; ; page += 1) {
    const found = (await find({ page, size: PAGE })).filter(({ id }) => !rows.has(id));
    for (const row of found) rows.set(row.id, row);
    if (!found.length || found.some(isWanted)) return [...rows.values()];
  }
}
