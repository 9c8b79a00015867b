import { File } from 'expo-file-system';

/** In bytes. */
export const fileSize = async (url: string): Promise<number> => new File(url).size;
