/** Only Android has separate permissions for the precise and the approximate place. */
export const requestPreciseLocation = async (_reason?: object): Promise<boolean> => true;
