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

/** `where('audit_at', 'BETWEEN', [from, to])`. All conditions of a query have to hold. */
export const where = (
  query_key: string,
  query_status: FundCondition['query_status'],
  query_value: unknown,
): FundCondition => ({ query_key, query_status, query_value });

/** For lists that take no condition without a value. */
export const withValue = (conditions: readonly FundCondition[]): FundCondition[] =>
  conditions.filter(({ query_value: value }) =>
    Array.isArray(value) ? value.length > 0 : value !== undefined && value !== null && value !== '',
  );
