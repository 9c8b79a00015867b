import md5 from 'blueimp-md5';
import { getRandomBytes } from 'expo-crypto';

/** The signature that back office and service desk check: the MD5 of the joined fields, in upper case. */
export const signature = (...fields: string[]): string => md5(fields.join('')).toUpperCase();

/** Returns a new number below 2^32 for each request, in hexadecimal. */
export const nonce = (): string =>
  getRandomBytes(4)
    .reduce((number, byte) => number * 256 + byte, 0)
    .toString(16);
