import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { bearsCode, getBarcode } from '#/services/goods/barcode';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';

/** Returns the goods' number in a code with several fields, such as "L7,1024,3". */
const numberIn = (code: string): number | undefined => (code.includes(',') ? Number(code.split(',')[1]) : undefined);

/** Returns the lines that a scanned code names. */
export function scannedLines(lines: ReceivedLine[], code: string): ReceivedLine[] {
  const itemNum = numberIn(code);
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
  const itemNum = numberIn(text);
  if (itemNum !== undefined) return coded.filter((line) => line.itemNum === itemNum);
  if (!text) return coded;
  return filterItemsByKeywords(coded, text, ({ wmsBarcode }, matched) => matched || !!wmsBarcode?.includes(text));
}
