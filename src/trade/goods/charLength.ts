/** The last character that takes one place in the back office's columns. All others take two. */
const LAST_NARROW = 0xff;

/** The length of a text as the back office counts it. */
export const getCharLength = (text = ''): number =>
  [...text].reduce((length, character) => length + (character.codePointAt(0)! > LAST_NARROW ? 2 : 1), 0);
