/** Whether this build can hand pages to the printers of the system. */
export const canPrintPictures: boolean = false;

export const printPictures = async (_addresses: readonly string[]): Promise<void> => {};
