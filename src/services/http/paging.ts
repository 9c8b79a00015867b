/** The requested part of a list. */
export interface Paging {
  offset: number;
  limit: number;
}

/** Lists count pages from 1, the back office counts records from 0. */
export const paging = (page: number, limit: number): Paging => ({ offset: (page - 1) * limit, limit });

/** The page size for lists that are read in one answer. */
export const WHOLE_LIST = 1_000_000_000;
