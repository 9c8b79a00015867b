/** Returns the key of the document or record that a screen shows, or undefined for other screens. */
export function shownKey(params: object | undefined): string | undefined {
  const { doc, id } = (params ?? {}) as { doc?: string; id?: string | number };
  const key = doc ?? id;
  return key === undefined || key === '' ? undefined : String(key);
}
