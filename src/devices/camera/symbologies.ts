/** The kinds of codes, by the names of the camera library. */
const all = [
  'code128',
  'code39',
  'code93',
  'ean13',
  'ean8',
  'itf14',
  'upc_a',
  'aztec',
  'qr',
  'datamatrix',
  'pdf417',
] as const;

export type Symbology = (typeof all)[number];

export interface DetectedCode {
  symbology: string;
  text: string;
}

export const symbologies = (enableScanQRcode: boolean): Symbology[] =>
  all.filter((name) => name !== 'qr' || enableScanQRcode);

/** The digits of goods. On Android those of the small code beside it follow, as on magazines. */
const DIGITS: Record<string, number> = { ean13: 13, upc_a: 12 };

/**
 * Returns the text of a code. An EAN-13 that begins with 0 is a UPC-A, and goods are stored under its twelve digits. On
 * iPhones the camera library has already removed this 0, and a further one belongs to the code.
 */
export function detectedCodeOf({ symbology, text }: DetectedCode): string {
  const code = text.slice(0, DIGITS[symbology]);
  return symbology === 'ean13' && code.length === 13 && code.startsWith('0') ? code.slice(1) : code;
}
