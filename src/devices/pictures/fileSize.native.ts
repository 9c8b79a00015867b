import { File } from 'expo-file-system';

/** Returns the size in bytes. */
export const fileSize = async (url: string): Promise<number> => new File(url).size;
