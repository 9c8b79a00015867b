const SECRET = 'token|passw|pwd|secret|authorization|credential|cookie|captcha|sms_?code|app_?key|api_?key';
const secretName = new RegExp(SECRET, 'i');
const HIDDEN = '…';

/** Secrets inside a text, such as an address, a piece of JSON or a quoted header. */
const inText: [RegExp, string][] = [
  // The query of an address holds typed and searched texts.
  [/(\/[^\s?"'<>]*)\?[^\s"'<>]*/g, '$1'],
  // A mobile phone number.
  [/(?<!\w)(?:\+?86[- ]?)?1[3-9]\d{9}(?!\w)/g, HIDDEN],
  [/\b(Bearer|Basic)\s+[\w.~+/=-]+/gi, `$1 ${HIDDEN}`],
  [/\beyJ[\w-]+\.[\w-]+(\.[\w-]*)?/g, HIDDEN],
  [new RegExp(`([\\w-]*(?:${SECRET})[\\w-]*["']?\\s*[=:]\\s*["']?)[^\\s"'&,;}]+`, 'gi'), `$1${HIDDEN}`],
];

export const textWithoutSecrets = (text: string): string =>
  inText.reduce((cleaned, [pattern, replacement]) => cleaned.replace(pattern, replacement), text);

/** Left out whole: bodies hold typed texts, headers the token of the user. */
const WIRE_PARTS = ['headers', 'body'];

const namesOf = (params: unknown): unknown => (params && typeof params === 'object' ? Object.keys(params) : undefined);

/** Returns a plain copy without passwords, tokens, phone numbers and searched texts, which may be shown to others. */
export function withoutSecrets(record: object): Record<string, unknown> {
  const clean = (name: string, value: unknown) => {
    if (WIRE_PARTS.includes(name)) return undefined;
    if (name === 'params') return namesOf(value);
    if (secretName.test(name)) return HIDDEN;
    return typeof value === 'string' ? textWithoutSecrets(value) : value;
  };
  try {
    return JSON.parse(JSON.stringify(record, clean));
  } catch {
    return { unreadable: Object.keys(record).join() };
  }
}
