import AsyncStorage from '@react-native-async-storage/async-storage';
import { Directory, File, Paths } from 'expo-file-system';

/** The folders into which the camera and the album copy pictures and films, and where smaller ones are made of them. */
const FOLDERS = ['ImagePicker', 'ImageManipulator'];
const DAY = 86_400_000;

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
  for (const file of old) if (!records.some(([, text]) => text?.includes(file.name))) file.delete();
}
