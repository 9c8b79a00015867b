/** Only Android asks for the precise place apart from the approximate one. */
export const requestPreciseLocation = async (_reason?: object): Promise<boolean> => true;
