import { deleteAsync, documentDirectory, downloadAsync } from 'expo-file-system/legacy';
import { getPermissionsAsync, requestPermissionsAsync, saveToLibraryAsync } from 'expo-media-library/legacy';
import { Platform } from 'react-native';
import { validateNativeModule } from '#/components/session/validateNativeModule';

export const hasAlbum = (): boolean => validateNativeModule('ExpoMediaLibrary', true);

/** iOS has a permission to add pictures only. Android only has one to read pictures and videos. */
export async function mayUseAlbum(): Promise<boolean> {
  if (Platform.OS === 'ios') {
    await requestPermissionsAsync(true);
    return true;
  }
  const { granted } = await getPermissionsAsync(false, ['photo', 'video']);
  return granted || (await requestPermissionsAsync(false, ['photo', 'video'])).granted;
}

export async function addToAlbum(url: string): Promise<void> {
  const { status, uri } = await downloadAsync(url, `${documentDirectory}${Date.now()}.png`);
  try {
    if (status !== 200) throw new Error(`${url}: ${status}`);
    await saveToLibraryAsync(uri);
  } finally {
    await deleteAsync(uri, { idempotent: true });
  }
}
