import { getRandomBytes } from 'expo-crypto';

/** A new random name. Browsers make UUIDs on secure pages only, and a shop's PC may well open a plain one. */
export const uuid = (): string => [...getRandomBytes(16)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
