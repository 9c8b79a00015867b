/** Returns the bytes of a `data:` address, which phones can't fetch. Undefined for any other address. */
export function dataBytes(address: string): Uint8Array | undefined {
  if (!address.startsWith('data:')) return undefined;
  const comma = address.indexOf(',');
  const contents = decodeURIComponent(address.slice(comma + 1));
  if (!address.slice(0, comma).endsWith(';base64')) return new TextEncoder().encode(contents);
  return Uint8Array.from(atob(contents), (char) => char.charCodeAt(0));
}
