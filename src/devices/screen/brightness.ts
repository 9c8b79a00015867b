/** Browsers can't change the brightness. */
export const lightUp = async (): Promise<() => Promise<void>> => async () => {};
