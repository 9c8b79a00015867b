import md5 from 'blueimp-md5';
import { getRandomBytes } from 'expo-crypto';

/** What back office and service desk check a signature by: the MD5 of the fields in a row, in upper case. */
export const signature = (...fields: string[]): string => md5(fields.join('')).toUpperCase();

/** A number below 2^32 that no earlier request had, in hexadecimal. */
export const nonce = (): string =>
  getRandomBytes(4)
    .reduce((number, byte) => number * 256 + byte, 0)
    .toString(16);
