/** Whether one of the texts holds the words. People type names, codes and pinyin in either case. */
export const mentions = (words: string, ...texts: readonly (string | undefined)[]): boolean =>
  texts.some((text) => text?.toLowerCase().includes(words.toLowerCase()));
