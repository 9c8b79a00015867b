/** Lists count pages from 1, the back office counts records from 0. */
export const paging = (page: number, limit: number) => ({ offset: (page - 1) * limit, limit });
