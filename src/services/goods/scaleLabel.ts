/** The part of a scale label that names the goods. */
const GOODS_DIGITS = 7;
const LENGTHS = [13, 18];

/** What to look goods up by: the whole code, or of a label from the scales the part that names them. */
export const checkBarCode = (code: string, preBarcode: string | undefined): string =>
  preBarcode && LENGTHS.includes(code.length) && code.startsWith(preBarcode) ? code.slice(0, GOODS_DIGITS) : code;
