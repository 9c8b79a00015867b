import { Paths } from 'expo-file-system';

const FOLDER = /Containers\/Data\/Application\/[\w-]+/g;
const [own] = Paths.cache.uri.match(FOLDER) ?? [];

/**
 * Replaces the folder of the app in stored addresses of files. iOS moves the files to a new folder with each update,
 * and unfinished documents with new photos still name the old one.
 */
export const followFiles = (text: string): string => (own ? text.replace(FOLDER, own) : text);
