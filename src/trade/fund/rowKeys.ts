/**
 * Gives the rows of a ledger keys. Ledgers number only some of their rows, so a row is told apart by all that is said of
 * it, and equal ones are counted: a list drops what has a key that is there already.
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
