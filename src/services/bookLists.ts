/**
 * Account sets that want something their own way. Each list is a setting of the build: book codes joined by ",".
 */
const list = (bookCodes: string | undefined, usual = ''): string[] => (bookCodes ?? usual).split(',').filter(Boolean);

/** Their receipts end with two lines to sign on. */
export const signatureLineBookCodes = list(process.env.EXPO_PUBLIC_SIGNATURE_LINE_BOOK_CODES);
/** Requisitions leave out goods without stock, whatever the user has chosen. */
export const hidesGoodsWithoutStockBookCodes = list(
  process.env.EXPO_PUBLIC_HIDES_GOODS_WITHOUT_STOCK_BOOK_CODES,
  '4957,4179,14477,20216',
);
/** We want to hear when their watermark is found off. */
export const watermarkDiagnosticsBookCodes = list(process.env.EXPO_PUBLIC_WATERMARK_DIAGNOSTICS_BOOK_CODES, '10413');
