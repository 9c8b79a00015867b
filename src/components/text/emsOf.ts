/** About as wide as a text will be drawn, in characters of Chinese. Other letters are half as wide. */
export const emsOf = (text: string): number =>
  [...text].reduce((sum, letter) => sum + (letter > '\u2e80' ? 1 : 0.52), 0);
