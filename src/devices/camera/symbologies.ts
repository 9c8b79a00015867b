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

/**
 * Returns the text of a code. An EAN-13 that begins with 0 is a UPC-A, and goods are stored under its twelve digits. On
 * iPhones the camera library has already removed this 0, and a further one belongs to the code.
 */
export const detectedCodeOf = ({ symbology, text }: DetectedCode): string =>
  symbology === 'ean13' && text.length === 13 && text.startsWith('0') ? text.slice(1) : text;
