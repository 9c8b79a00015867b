/** What the home page can do without at first is loaded after it is shown; nothing is yet. */
export const afterLogin = async (): Promise<void> => {};

/** Takes the user to a newer package of the app. No device can install one from here yet. */
export const handleDownload = async (): Promise<void> => {};
