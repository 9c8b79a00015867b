/** What a screen shows, where it shows one thing of many: an opened document, or the record of a number. */
export function shownKey(params: object | undefined): string | undefined {
  const { doc, id } = (params ?? {}) as { doc?: string; id?: string | number };
  const key = doc ?? id;
  return key === undefined || key === '' ? undefined : String(key);
}
