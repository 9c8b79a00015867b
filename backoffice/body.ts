/** Puts a form's value in its place: `a[b]=1`, `ids[0]=1`, `ids[]=1` and repeated keys. */
function place(record: Record<string, unknown>, key: string, value: unknown): void {
  const path = key.split(/[[\]]+/).filter((part, i, all) => part !== '' || i < all.length - 1);
  const isList = key.endsWith('[]');
  let at = record;
  path.slice(0, -1).forEach((part, i) => {
    at[part] ??= /^\d+$/.test(path[i + 1]!) ? [] : {};
    at = at[part] as Record<string, unknown>;
  });
  const last = path.at(-1)!;
  const before = at[last];
  if (before === undefined) at[last] = isList ? [value] : value;
  else at[last] = [...[before].flat(), value];
}

export function readForm(text: string): Record<string, unknown> {
  const record: Record<string, unknown> = {};
  for (const [key, value] of new URLSearchParams(text)) place(record, key, value);
  return record;
}

/** Reads a body by what it is: a multipart form, a form, JSON, or nothing. */
export function readBody(body: unknown, contentType = ''): unknown {
  if (body === undefined || body === null || body === '') return undefined;
  if (typeof body !== 'string') {
    const record: Record<string, unknown> = {};
    for (const [key, value] of body as FormData) place(record, key, value);
    return record;
  }
  if (contentType.includes('json')) return JSON.parse(body);
  return readForm(body);
}

const rename = (value: unknown, name: (key: string) => string): unknown => {
  if (Array.isArray(value)) return value.map((each) => rename(each, name));
  if (value === null || typeof value !== 'object' || Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([key, inner]) => [name(key), rename(inner, name)]));
};

const SNAKE: Record<string, string> = {
  posImageDTOS: 'pos_image_dtos',
  itemPolicyPromotionPriceDTO: 'item_policy_promotion_price_dto',
};
export const toSnake = (value: unknown) =>
  rename(value, (key) => SNAKE[key] ?? key.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`));
export const toCamel = (value: unknown) =>
  rename(value, (key) => key.replace(/_([a-z0-9])/g, (_, letter: string) => letter.toUpperCase()));
