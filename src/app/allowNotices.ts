/** Only Android needs this question. iOS asks when the push service starts. */
export const allowNotices = async (): Promise<void> => {};
