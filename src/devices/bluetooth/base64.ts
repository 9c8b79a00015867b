/** How many values a call may be given on a phone. */
const PART = 8192;

/** How phones hand bytes to their modules. */
export function toBase64(bytes: readonly number[]): string {
  let text = '';
  for (let at = 0; at < bytes.length; at += PART) text += String.fromCharCode(...bytes.slice(at, at + PART));
  return btoa(text);
}

export const fromBase64 = (text: string): number[] => Array.from(atob(text), (character) => character.charCodeAt(0));
