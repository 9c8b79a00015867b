/** Only Android is asked by the app. iOS asks its user when the push service starts. */
export const allowNotices = async (): Promise<void> => {};
