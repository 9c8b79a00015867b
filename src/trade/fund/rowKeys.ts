/**
 * Adds keys to the rows of a ledger, which numbers only some of them. The key is made of all fields, and equal rows are
 * counted, as a list drops rows with a key that it already has.
 */
export function withRowKeys<Row extends object>(rows: readonly Row[]): (Row & { key: string })[] {
  const met = new Map<string, number>();
  return rows.map((row) => {
    const text = JSON.stringify(row);
    const count = (met.get(text) ?? 0) + 1;
    met.set(text, count);
    return { ...row, key: `${text}${count}` };
  });
}
