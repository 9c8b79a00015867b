/** Whether one of the texts contains the words, in either case. */
export const mentions = (words: string, ...texts: readonly (string | undefined)[]): boolean =>
  texts.some((text) => text?.toLowerCase().includes(words.toLowerCase()));
