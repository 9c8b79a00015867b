import { getAvailableVoicesAsync, speak as say, stop } from 'expo-speech';
import { Platform } from 'react-native';

/** Older browsers have no speech at all. */
const canSpeak = (): boolean => Platform.OS !== 'web' || typeof speechSynthesis !== 'undefined';

/** Says a text aloud, in place of one that is still being said. Without a voice the device stays silent. */
export function speak(text: string): void {
  if (!canSpeak()) return;
  try {
    void stop().catch(console.warn);
    say(text, { language: 'zh-CN', volume: 1 });
  } catch (error) {
    console.warn(error);
  }
}

/** Whether the phone lacks a speech engine, which Android lets the user choose and install. */
export async function lacksVoice(): Promise<boolean> {
  if (Platform.OS !== 'android') return false;
  try {
    return (await getAvailableVoicesAsync()).length === 0;
  } catch {
    return false;
  }
}
