import { $t } from '#/services/text/intl';

/** The one barcode to print or show for goods that carry several, joined by ",". */
export const getBarcode = (barcodes: string | null | undefined): string =>
  barcodes
    ?.split(',')
    .map((code) => code.trim())
    .find(Boolean) ?? '';

/** The line that names the barcode of a product. Nothing where no barcodes are given. */
export const barcodeText = (barcodes: string | null | undefined): string | undefined =>
  barcodes === undefined ? undefined : $t({ defaultMessage: '条码：{barcode}' }, { barcode: getBarcode(barcodes) });
