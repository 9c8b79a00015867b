/** The largest number of arguments for a call on phones. */
const PART = 8192;

/** Encodes bytes for the modules of phones. */
export function toBase64(bytes: readonly number[]): string {
  let text = '';
  for (let at = 0; at < bytes.length; at += PART) text += String.fromCharCode(...bytes.slice(at, at + PART));
  return btoa(text);
}

export const fromBase64 = (text: string): number[] => Array.from(atob(text), (character) => character.charCodeAt(0));
