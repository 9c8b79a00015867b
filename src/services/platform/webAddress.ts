/** Returns the complete web address in a text, or undefined without one. */
export function webAddress(text = ''): URL | undefined {
  try {
    const address = new URL(text, globalThis.location?.href);
    return /^https?:$/.test(address.protocol) ? address : undefined;
  } catch {
    return undefined;
  }
}

/** Whether a text is an address at this origin, such as "https://shop.example:8443". */
export const isFrom = (origin: string, text: string): boolean => webAddress(text)?.origin === origin;
