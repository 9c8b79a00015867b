/** Returns a value as source code for a script in a page. Texts in it can't end the script. */
export const scriptValue = (value: unknown): string => JSON.stringify(value).replaceAll('<', '\\u003c');
