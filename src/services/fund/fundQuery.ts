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

export interface FundPage<Row> {
  content: Row[];
}
