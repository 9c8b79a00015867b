/** Browsers have no way to light up a screen. */
export const lightUp = async (): Promise<() => Promise<void>> => async () => {};
