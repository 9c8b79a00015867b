import { getBrightnessAsync, restoreSystemBrightnessAsync, setBrightnessAsync } from 'expo-brightness';
import { Platform } from 'react-native';

/** Shows the app at full brightness. Returns what gives the screen its own back. */
export async function lightUp(): Promise<() => Promise<void>> {
  const before = await getBrightnessAsync();
  await setBrightnessAsync(1);
  // Android tells the app's brightness from that of the system, which may have changed meanwhile.
  return () => (Platform.OS === 'android' ? restoreSystemBrightnessAsync() : setBrightnessAsync(before));
}
