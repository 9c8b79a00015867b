/** Returns the words of a search text, which may be in any order in what is found. */
export const wordsIn = (text: string): string[] => text.split(/\s+/).filter(Boolean);

/** Whether the texts contain all words, in either case. */
export const mentions = (words: string, ...texts: readonly (string | undefined)[]): boolean =>
  wordsIn(words.toLowerCase()).every((word) => texts.some((text) => text?.toLowerCase().includes(word)));
