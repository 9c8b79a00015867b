import { $t } from '#/services/text/intl';

/** Returns the one barcode to print or show for goods with several, joined by ",". */
export const getBarcode = (barcodes: string | null | undefined): string =>
  barcodes
    ?.split(',')
    .map((code) => code.trim())
    .find(Boolean) ?? '';

/** Returns the line with the barcode of a product, or undefined without barcodes. */
export const barcodeText = (barcodes: string | null | undefined): string | undefined =>
  barcodes === undefined ? undefined : $t({ defaultMessage: '条码：{barcode}' }, { barcode: getBarcode(barcodes) });
