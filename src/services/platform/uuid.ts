import { getRandomBytes } from 'expo-crypto';

/**
 * Returns a new random id. Browsers only make UUIDs on secure pages, and a shop's PC may open the app over plain HTTP.
 */
export const uuid = (): string => [...getRandomBytes(16)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
