/** Returns the estimated width of a text, in Chinese characters. Other letters are half as wide. */
export const emsOf = (text: string): number =>
  [...text].reduce((sum, letter) => sum + (letter > '\u2e80' ? 1 : 0.52), 0);
