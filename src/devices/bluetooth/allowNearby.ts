/** Only newer Androids ask the user whether the app may see devices nearby. */
export const allowNearby = async (): Promise<boolean> => true;
