import { getRandomBytes } from 'expo-crypto';

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz';
const CLASSES = [LETTERS, '0123456789', '~!@#$%^&*'];
const SIGNS = CLASSES.join('');
const LENGTH = 20;

/** Bytes from this value on are dropped, as they would make some characters more likely. */
const FAIR = 256 - (256 % SIGNS.length);

/** Returns a random password with characters of at least two classes. It is never typed by a user. */
export function randomPassword(): string {
  for (;;) {
    const bytes = [...getRandomBytes(4 * LENGTH)].filter((byte) => byte < FAIR);
    const password = bytes
      .slice(0, LENGTH)
      .map((byte) => SIGNS[byte % SIGNS.length])
      .join('');
    const classes = CLASSES.filter((signs) => [...password].some((sign) => signs.includes(sign)));
    if (password.length === LENGTH && classes.length > 1) return password;
  }
}
