/** The address of a page in the web, written out in full; none where a text is no such address. */
export function webAddress(text = ''): URL | undefined {
  try {
    const address = new URL(text, globalThis.location?.href);
    return /^https?:$/.test(address.protocol) ? address : undefined;
  } catch {
    return undefined;
  }
}

/** Whether a text leads to this place in the web, such as "https://shop.example:8443". */
export const isFrom = (origin: string, text: string): boolean => webAddress(text)?.origin === origin;
