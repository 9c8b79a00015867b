import type { FundCondition } from '#/services/fund/fundQuery';
import { numberedPage } from '../../area';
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

/** The fields of a query of the fund server. */
export const FUND_QUERY = ['page', 'size', { query_dtos: ['query_key', 'query_status', 'query_value'] }] as const;

/** Returns all rows that match a query of the fund server. */
export const fundRows = <Row extends Fields>(rows: readonly Row[], { query_dtos = [] }: Fields): Row[] =>
  rows.filter((row) => query_dtos.every(holds(row)));

export const fundPage = <Row extends Fields>(rows: readonly Row[], body: Fields): { content: Row[] } => ({
  content: numberedPage(fundRows(rows, body), body),
});
