/**
 * Account sets that want something their own way. Each list is a setting of the build: book codes joined by ",".
 */
const list = (bookCodes: string | undefined, usual = ''): string[] => (bookCodes ?? usual).split(',').filter(Boolean);

/** Their receipts end with two lines to sign on. */
export const signatureLineBookCodes = list(process.env.EXPO_PUBLIC_SIGNATURE_LINE_BOOK_CODES);
