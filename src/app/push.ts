/** No device here can receive notices from outside yet, so there is nothing to start, to bind or to release. */
export const initPush = (): void => {};

/** Binds this device to the signed-in user's notices. */
export const startPush = async (): Promise<void> => {};

/** Whoever signs in next must not receive the notices of the user before. */
export const endPush = async (): Promise<void> => {};
