import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { bearsCode, getBarcode } from '#/services/goods/barcode';
import { labelledGoods } from '#/trade/transfer/in/labelledGoods';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';

/** Returns the lines that a scanned code names. */
export function scannedLines(lines: ReceivedLine[], code: string): ReceivedLine[] {
  const itemNum = labelledGoods(code);
  if (itemNum !== undefined) return lines.filter((line) => line.itemNum === itemNum);
  return lines.filter(
    ({ itemBarcodes, wmsBarcode, parentItemBarcodes }) =>
      bearsCode(itemBarcodes, code) || wmsBarcode?.includes(code) || parentItemBarcodes?.includes(code),
  );
}

/** Returns the lines that match a search, each with the barcode to show. */
export function searchedLines(lines: ReceivedLine[], text: string): ReceivedLine[] {
  const coded = lines.map((line) =>
    line.itemBarcode ? line : { ...line, itemBarcode: getBarcode(line.itemBarcodes) },
  );
  const itemNum = labelledGoods(text);
  if (itemNum !== undefined) return coded.filter((line) => line.itemNum === itemNum);
  if (!text) return coded;
  return filterItemsByKeywords(coded, text, ({ wmsBarcode }, matched) => matched || !!wmsBarcode?.includes(text));
}
