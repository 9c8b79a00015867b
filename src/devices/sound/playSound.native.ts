import { type AudioPlayer, createAudioPlayer } from 'expo-audio';
import { type Sound, sounds } from '#/devices/sound/sounds';

const release = (player: AudioPlayer): void => {
  try {
    player.remove();
  } catch (error) {
    console.warn(error);
  }
};

/** Starts a tone; its player goes when it has ended. */
export async function playSound(name: Sound): Promise<void> {
  const player = createAudioPlayer(sounds[name]);
  player.addListener('playbackStatusUpdate', ({ didJustFinish }) => {
    if (didJustFinish) release(player);
  });
  player.play();
}
