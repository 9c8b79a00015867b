/**
 * The goods catalogue for counting without a network. Nothing is kept in it yet,
 * so opening, closing and emptying it have nothing to do.
 */
export const connectSQLite = async (): Promise<void> => {};
export const closeSQLite = async (): Promise<void> => {};

/** Empties the catalogue, with its grades. */
export const clearGoods = async (): Promise<void> => {};

/** Present on the device while the catalogue's table has a column more than usual. */
export const IS_DB_UPDATED = 'isDbUpdated';

/** Gives the catalogue's table the columns that the account set works with. */
export const fitCatalogue = async (_bookCode: string): Promise<void> => {};
