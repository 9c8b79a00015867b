/** Quotes, backslashes, angle brackets and control characters. */
const ILLEGAL = /['"\\<>\p{Cc}]/u;

/** Returns whether the back office refuses the text as a code or a specification. */
export const hasIllegalChars = (text: string): boolean => ILLEGAL.test(text);
