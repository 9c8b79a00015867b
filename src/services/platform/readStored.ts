import AsyncStorage from '@react-native-async-storage/async-storage';

/** What a text holds as JSON. Nothing is logged where it can't be read: parsers quote it, and it may be personal. */
export function parsed<Content>(text: string): Content | undefined {
  try {
    return JSON.parse(text) ?? undefined;
  } catch {
    return undefined;
  }
}

/** What the device keeps under a key of its own. A record that can't be read counts as none. */
export const readStored = async <Content>(key: string): Promise<Content | undefined> =>
  parsed((await AsyncStorage.getItem(key).catch(console.warn)) || 'null');
