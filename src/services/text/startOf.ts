/** Returns the first letters of a text. Emoji and rare characters take two, and none is cut in half. */
export const startOf = (text: string, length: number): string => text.slice(0, length).replace(/[\ud800-\udbff]$/, '');
