/** Whether the device has a connection at all; a server may still be out of reach. */
export const hasNetwork = async (): Promise<boolean> => navigator.onLine;
