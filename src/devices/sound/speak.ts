import { getAvailableVoicesAsync, speak as say, stop } from 'expo-speech';
import { Platform } from 'react-native';

/** Older browsers have no speech. */
const canSpeak = (): boolean => Platform.OS !== 'web' || typeof speechSynthesis !== 'undefined';

/** Speaks a text, and stops the previous one. Devices without a voice stay silent. */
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
