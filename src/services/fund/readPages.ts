const PAGE = 200;

/**
 * Reads all rows of a list of the fund server, or those up to the page with a wanted row. The server may return shorter
 * pages than requested, so only a page without new rows is the last.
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
