import AsyncStorage from '@react-native-async-storage/async-storage';

/**
 * Returns the parsed JSON of a text. An unreadable text isn't logged, as parsers quote it and it may hold personal
 * data.
 */
export function parsed<Content>(text: string): Content | undefined {
  try {
    return JSON.parse(text) ?? undefined;
  } catch {
    return undefined;
  }
}

/** Returns what the device stores under a key. A record that can't be read counts as none. */
export const readStored = async <Content>(key: string): Promise<Content | undefined> =>
  parsed((await AsyncStorage.getItem(key).catch(console.warn)) || 'null');
