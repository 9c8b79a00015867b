/** Only iPhones move the files of an app: they have a file of their own beside this one. */
export const followFiles = (text: string): string => text;
