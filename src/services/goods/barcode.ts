import { $t } from '#/services/text/intl';

/** Barcodes that were copied from a table into the back office may have blanks around them, which no scan returns. */
const codesIn = (barcodes: string | null | undefined): string[] =>
  String(barcodes ?? '')
    .split(',')
    .flatMap((code) => code.trim() || []);

/** Whether a scanned or typed code is one of these barcodes, joined by ",". */
export const bearsCode = (barcodes: string | null | undefined, code: string): boolean =>
  codesIn(barcodes).includes(code);

/** Returns the one barcode to print or show for goods with several, joined by ",". */
export const getBarcode = (barcodes: string | null | undefined): string => codesIn(barcodes)[0] ?? '';

/** Returns the line with the barcode of a product, or undefined without barcodes. */
export const barcodeText = (barcodes: string | null | undefined): string | undefined =>
  barcodes === undefined ? undefined : $t({ defaultMessage: '条码：{barcode}' }, { barcode: getBarcode(barcodes) });
