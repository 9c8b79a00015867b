import { $t } from '#/services/text/intl';

/** The query of the fund server's lists. */
export interface FundQueryForm {
  /** From 1. */
  page: number;
  size: number;
  query_dtos: FundCondition[];
}

export interface FundCondition {
  query_key: string;
  query_status: 'EQUAL' | 'LIKE' | 'BETWEEN' | 'IN';
  query_value: unknown;
}

const isUnknown = (value: unknown): boolean => value === undefined || value === null;

/**
 * Returns a condition: `where('audit_at', 'BETWEEN', [from, to])`. All conditions of a query have to hold. Throws for
 * an unknown value: without the condition the fund server would return the records of all users.
 */
export function where(
  query_key: string,
  query_status: FundCondition['query_status'],
  query_value: unknown,
): FundCondition {
  if ([query_value].flat().some(isUnknown)) throw new Error($t({ defaultMessage: '未能确定查询范围，请稍后重试' }));
  return { query_key, query_status, query_value };
}

/** Leaves out conditions without a value: an empty text, id or list. */
export const withValue = (conditions: readonly FundCondition[]): FundCondition[] =>
  conditions.filter(({ query_value: value }) =>
    Array.isArray(value) ? value.some((each) => each !== '') : value !== '',
  );
