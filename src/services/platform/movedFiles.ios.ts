import { Paths } from 'expo-file-system';

const FOLDER = /Containers\/Data\/Application\/[\w-]+/g;
const [own] = Paths.cache.uri.match(FOLDER) ?? [];

/**
 * An iPhone gives the app a new folder with each update, and moves its files there. What was stored before, such as an
 * unfinished document with new photos, names them by the old one.
 */
export const followFiles = (text: string): string => (own ? text.replace(FOLDER, own) : text);
