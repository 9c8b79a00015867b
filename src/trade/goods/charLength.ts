/** The last character with the width 1 in columns of the back office. All later ones count as 2. */
const LAST_NARROW = 0xff;

/** Returns the length of a text as the back office counts it. */
export const getCharLength = (text = ''): number =>
  [...text].reduce((length, character) => length + (character.codePointAt(0)! > LAST_NARROW ? 2 : 1), 0);
