/** The number of digits that name the goods on a scale label. */
export const GOODS_DIGITS = 7;
const LENGTHS = [13, 18];

/** Whether the code is a scale label, with money or weight behind the goods. */
export const isScaleLabel = (code: string, preBarcode: string | undefined): boolean =>
  !!preBarcode && LENGTHS.includes(code.length) && code.startsWith(preBarcode);

/** Returns the text to look goods up by: the whole code, or the part of a scale's label that names the goods. */
export const checkBarCode = (code: string, preBarcode: string | undefined): string =>
  isScaleLabel(code, preBarcode) ? code.slice(0, GOODS_DIGITS) : code;
