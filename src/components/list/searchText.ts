import { plainCode } from '#/components/text/numberText';

/** A mobile phone number as address books write it. */
const PHONE = /^(?:\+86[\s-]*)?(1\d\d)[\s-]?(\d{4})[\s-]?(\d{4})$/;

/**
 * Returns what to search for when this was typed or pasted. Numbers are copied with blanks between their groups, and
 * iPhones add characters that can't be seen.
 */
export function searchText(typed: string): string {
  const text = plainCode(typed)
    .replace(/\p{Cf}/gu, '')
    .trim();
  return /^[\d\s]+$/.test(text) ? text.replace(/\s/g, '') : text.replace(PHONE, '$1$2$3');
}
