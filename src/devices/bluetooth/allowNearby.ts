/** Only newer versions of Android ask for permission to find devices nearby. */
export const allowNearby = async (): Promise<boolean> => true;
