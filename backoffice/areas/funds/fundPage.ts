import type { FundCondition } from '#/services/fund/fundQuery';
import type { Fields } from '../../documents';

const holds =
  (row: Fields) =>
  ({ query_key, query_status, query_value }: FundCondition): boolean => {
    const held = row[query_key];
    const [from, to] = [query_value].flat();
    if (query_status === 'LIKE') return String(held).includes(String(query_value ?? ''));
    if (query_status === 'IN') return [query_value].flat().includes(held);
    if (query_status === 'BETWEEN') return String(held) >= String(from) && String(held).slice(0, 10) <= String(to);
    return String(held) === String(query_value);
  };

/** The fields of such a query. */
export const FUND_QUERY = ['page', 'size', { query_dtos: ['query_key', 'query_status', 'query_value'] }] as const;

/** The part of a list that a query of the fund server asks for. */
export function fundPage<Row extends Fields>(
  rows: Row[],
  { page = 1, size = 20, query_dtos = [] }: Fields,
): { content: Row[] } {
  const found = rows.filter((row) => query_dtos.every(holds(row)));
  return { content: found.slice((page - 1) * size, page * size) };
}
