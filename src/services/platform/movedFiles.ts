/** Only iPhones move the files of an app; they use `movedFiles.ios.ts`. */
export const followFiles = (text: string): string => text;
