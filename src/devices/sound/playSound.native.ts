import { type AudioPlayer, createAudioPlayer, setAudioModeAsync } from 'expo-audio';
import { Platform } from 'react-native';
import { type Sound, sounds } from '#/devices/sound/sounds';

const release = (player: AudioPlayer): void => {
  try {
    player.remove();
  } catch (error) {
    console.warn(error);
  }
};

let mode: Promise<void> | undefined;
/** Without this Android stops the shop's music for every tone. */
const mixWithMusic = () => {
  mode ??= setAudioModeAsync({ interruptionMode: 'mixWithOthers', playsInSilentMode: Platform.OS === 'android' });
  return mode.catch(console.warn);
};

/** Plays a tone, and removes its player afterwards. */
export async function playSound(name: Sound): Promise<void> {
  await mixWithMusic();
  const player = createAudioPlayer(sounds[name]);
  player.addListener('playbackStatusUpdate', ({ didJustFinish }) => {
    if (didJustFinish) release(player);
  });
  player.play();
}
