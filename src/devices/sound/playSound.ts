import { Asset } from 'expo-asset';
import { type Sound, sounds } from '#/devices/sound/sounds';

const addressOf = (name: Sound): string => Asset.fromModule(sounds[name]).uri;

/** Plays a tone. The browser caches the file, and a new player for each tone lets them overlap. */
export const playSound = async (name: Sound): Promise<void> => new Audio(addressOf(name)).play();
