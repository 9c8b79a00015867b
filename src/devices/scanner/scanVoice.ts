import { Vibration } from 'react-native';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { playSound } from '#/devices/sound/playSound';
import type { Sound } from '#/devices/sound/sounds';

const PAUSE_AND_SHAKE = [100, 600, 100, 600];

async function sound(name: Sound, onPlaying?: () => void): Promise<void> {
  try {
    await playSound(name);
    onPlaying?.();
  } catch (error) {
    console.warn(error);
  }
}

let refusal = 0;

/** Plays the sound for found goods, and removes the message about the previous code. */
export function scanSuccess(onPlaying?: () => void): Promise<void> {
  removeOverlay(refusal);
  return sound('scanSuccess', onPlaying);
}

/** Plays the sound for an unknown or refused code. */
export async function scanError(onPlaying?: () => void, kind?: 'wtn'): Promise<void> {
  try {
    Vibration.vibrate(PAUSE_AND_SHAKE);
  } catch (error) {
    console.warn(error);
    return;
  }
  await sound(kind === 'wtn' ? 'scanErrorWtn' : 'scanError', onPlaying);
}

/** Shows why a code was refused, until the next one is found. */
export function tellRefusal(why: string): undefined {
  refusal = Toast.fail(why);
}
