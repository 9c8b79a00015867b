import { Asset } from 'expo-asset';
import { type Sound, sounds } from '#/devices/sound/sounds';

const addressOf = (name: Sound): string => Asset.fromModule(sounds[name]).uri;

/** Starts a tone. The browser keeps the file, and a player of its own lets tones overlap. */
export const playSound = async (name: Sound): Promise<void> => new Audio(addressOf(name)).play();
