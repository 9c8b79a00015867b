/** The one barcode to print or show for goods that carry several, joined by ",". */
export const getBarcode = (barcodes: string | undefined): string =>
  barcodes
    ?.split(',')
    .map((code) => code.trim())
    .find(Boolean) ?? '';
