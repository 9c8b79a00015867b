/** Only Android asks the app to get the user's leave for a search. */
export const allowSearch = async (): Promise<boolean> => true;
