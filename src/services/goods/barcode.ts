import { $t } from '#/services/text/intl';

/** Barcodes that were copied from a table into the back office may have blanks around them, which no scan returns. */
const codesIn = (barcodes: string | null | undefined): string[] =>
  String(barcodes ?? '')
    .split(',')
    .flatMap((code) => code.trim() || []);

/** An American code has twelve digits, or thirteen with a 0 in front. Readers return one form, goods may have the other. */
const otherForm = (code: string): string | undefined =>
  /^0?\d{12}$/.test(code) ? (code.length === 12 ? `0${code}` : code.slice(1)) : undefined;

/** Looks goods up by a scanned code, and by its other form if there are none. */
export async function findByEitherForm<Goods>(
  code: string,
  find: (code: string) => Promise<Goods[]>,
): Promise<Goods[]> {
  const found = await find(code);
  const other = otherForm(code);
  return found.length || !other ? found : find(other);
}

/** Whether a scanned or typed code is one of these barcodes, joined by ",". */
export const bearsCode = (barcodes: string | null | undefined, code: string): boolean =>
  codesIn(barcodes).some((known) => known === code || known === otherForm(code));

/** Returns the one barcode to print or show for goods with several, joined by ",". */
export const getBarcode = (barcodes: string | null | undefined): string => codesIn(barcodes)[0] ?? '';

/** Returns the line with the barcode of a product, or undefined without barcodes. */
export const barcodeText = (barcodes: string | null | undefined): string | undefined =>
  barcodes === undefined ? undefined : $t({ defaultMessage: '条码：{barcode}' }, { barcode: getBarcode(barcodes) });
