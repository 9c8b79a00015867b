import { getBrightnessAsync, restoreSystemBrightnessAsync, setBrightnessAsync } from 'expo-brightness';
import { Platform } from 'react-native';

/** Sets the screen to full brightness. Returns the function that restores it. */
export async function lightUp(): Promise<() => Promise<void>> {
  const before = await getBrightnessAsync();
  await setBrightnessAsync(1);
  // Android has a separate brightness for the app. Restoring uses that of the system, which may have changed since.
  return () => (Platform.OS === 'android' ? restoreSystemBrightnessAsync() : setBrightnessAsync(before));
}
