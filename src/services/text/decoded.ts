/** Returns the plain text of a part of an address. Some are sent without the escapes, and stay as they are. */
export function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
