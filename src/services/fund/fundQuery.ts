import { $t } from '#/services/text/intl';

/** What the fund server's lists are asked with. */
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
 * `where('audit_at', 'BETWEEN', [from, to])`. All conditions of a query have to hold. Throws while a value isn't known: without
 * it the fund server would answer for everybody.
 */
export function where(
  query_key: string,
  query_status: FundCondition['query_status'],
  query_value: unknown,
): FundCondition {
  if ([query_value].flat().some(isUnknown)) throw new Error($t({ defaultMessage: '未能确定查询范围，请稍后重试' }));
  return { query_key, query_status, query_value };
}

/** Leaves out what the user has not chosen: an empty text, id or list. */
export const withValue = (conditions: readonly FundCondition[]): FundCondition[] =>
  conditions.filter(({ query_value: value }) =>
    Array.isArray(value) ? value.some((each) => each !== '') : value !== '',
  );
