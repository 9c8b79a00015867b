/** Returns the number from the reply of a save, which is the number or a record with it. */
export function savedNumber(reply: unknown): string | undefined {
  const number = typeof reply === 'object' && reply ? (reply as { orderFid?: unknown }).orderFid : reply;
  return typeof number === 'string' && number ? number : undefined;
}
