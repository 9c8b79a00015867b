/** Browsers keep no copies of pictures. */
export const removeOldPictures = async (): Promise<void> => {};
