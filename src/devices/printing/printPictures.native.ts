/** Whether this build can open the system's print dialog. */
export const canPrintPictures: boolean = false;

export const printPictures = async (_addresses: readonly string[]): Promise<void> => {};
