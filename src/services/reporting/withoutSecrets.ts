const SECRET = 'token|passw|pwd|secret|authorization|credential|cookie|captcha|sms_?code|app_?key|api_?key';
const secretName = new RegExp(SECRET, 'i');
const HIDDEN = '…';

/** Secrets inside a text: in an address, in a piece of JSON, in a header that somebody quotes. */
const inText: [RegExp, string][] = [
  [/\b(Bearer|Basic)\s+[\w.~+/=-]+/gi, `$1 ${HIDDEN}`],
  [/\beyJ[\w-]+\.[\w-]+(\.[\w-]*)?/g, HIDDEN],
  [new RegExp(`([\\w-]*(?:${SECRET})[\\w-]*["']?\\s*[=:]\\s*["']?)[^\\s"'&,;}]+`, 'gi'), `$1${HIDDEN}`],
];

export const textWithoutSecrets = (text: string): string =>
  inText.reduce((cleaned, [pattern, replacement]) => cleaned.replace(pattern, replacement), text);

/** Left out whole: what people have typed, and who they are to the server. */
const WIRE_PARTS = ['headers', 'body'];

/** A plain copy that may be shown to others: nothing in it opens a door. */
export function withoutSecrets(record: object): Record<string, unknown> {
  const clean = (name: string, value: unknown) => {
    if (WIRE_PARTS.includes(name)) return undefined;
    if (secretName.test(name)) return HIDDEN;
    return typeof value === 'string' ? textWithoutSecrets(value) : value;
  };
  try {
    return JSON.parse(JSON.stringify(record, clean));
  } catch {
    return { unreadable: Object.keys(record).join() };
  }
}
