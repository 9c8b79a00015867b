/** Stores a value of a form at its key: `a[b]=1`, `ids[0]=1`, `ids[]=1` and repeated keys. */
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

/** Parses a body by its content type: a file, a multipart form, JSON or a form. */
export function readBody(body: unknown, contentType = ''): unknown {
  if (body === undefined || body === null || body === '') return undefined;
  if (typeof body !== 'string') {
    if (!(Symbol.iterator in (body as object))) return body;
    const record: Record<string, unknown> = {};
    for (const [key, value] of body as FormData) place(record, key, value);
    return record;
  }
  return contentType.includes('json') ? readJson(body) : readForm(body);
}

/** Returns invalid JSON as text, so that it appears in the log. */
function readJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

const isRecord = (value: unknown): value is object => Object.prototype.toString.call(value) === '[object Object]';

const rename = (value: unknown, name: (key: string) => string): unknown => {
  if (Array.isArray(value)) return value.map((each) => rename(each, name));
  if (!isRecord(value)) return value;
  return Object.fromEntries(Object.entries(value).map(([key, inner]) => [name(key), rename(inner, name)]));
};

/** Keys with irregular names at the wholesale service. */
const SNAKE: Record<string, string> = {
  posImageDTOS: 'pos_image_dtos',
  itemPolicyPromotionPriceDTO: 'item_policy_promotion_price_dto',
  companyRoleDTOList: 'company_role_dtolist',
  orderDetailCheckDTOS: 'order_detail_check_dtos',
};
const CAMEL = Object.fromEntries(Object.entries(SNAKE).map(([camel, snake]) => [snake, camel]));

export const toSnake = (value: unknown) =>
  rename(value, (key) => SNAKE[key] ?? key.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`));
export const toCamel = (value: unknown) =>
  rename(value, (key) => CAMEL[key] ?? key.replace(/_([a-z0-9])/g, (_, letter: string) => letter.toUpperCase()));
