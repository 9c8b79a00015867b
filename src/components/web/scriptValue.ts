/** A value as it may stand in a script within a page: no text can end the script. */
export const scriptValue = (value: unknown): string => JSON.stringify(value).replaceAll('<', '\\u003c');
