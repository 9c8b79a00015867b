/** Returns the size in bytes. */
export const fileSize = async (url: string): Promise<number> => (await (await fetch(url)).blob()).size;
