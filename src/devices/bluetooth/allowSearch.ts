/** Only Android requires permission for a search. */
export const allowSearch = async (): Promise<boolean> => true;
