import AsyncStorage from '@react-native-async-storage/async-storage';
import { Directory, File, Paths } from 'expo-file-system';

/** The folders into which the camera and the album copy pictures and films, and where smaller ones are made of them. */
const FOLDERS = ['ImagePicker', 'ImageManipulator'];
const NAMED = new RegExp(`/(?:${FOLDERS.join('|')})/([\\w.-]+)`, 'g');
const DAY = 86_400_000;
/** Removing years of pictures at once would hold up the start. The next starts remove the others. */
const AT_ONCE = 500;

/**
 * Removes pictures and films that no unfinished document names any more, as phones keep them until the disk is full.
 * Call it when the app starts: later a document may change while its record is read here.
 */
export async function removeOldPictures(): Promise<void> {
  const old = FOLDERS.map((name) => new Directory(Paths.cache, name))
    .flatMap((folder) => (folder.exists ? folder.list() : []))
    .flatMap((file) => (file instanceof File && (file.modificationTime ?? Infinity) < Date.now() - DAY ? file : []));
  if (!old.length) return;
  const records = await AsyncStorage.multiGet(await AsyncStorage.getAllKeys());
  const named = new Set(records.flatMap(([, text]) => Array.from(text?.matchAll(NAMED) ?? [], ([, name]) => name)));
  const unnamed = old.filter(({ name }) => !named.has(name));
  for (const file of unnamed.slice(0, AT_ONCE)) file.delete();
}
