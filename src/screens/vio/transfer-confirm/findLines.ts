import { filterItemsByKeywords } from '#/services/documents/filterItems';
import type { ReceivedLine } from '#/trade/transfer/in/mergedLines';
import { isShort } from '#/trade/transfer/in/receiptLines';

/** What is still open, what has arrived as a whole, and everything. */
export type LineTab = 'open' | 'received' | 'all';

export function receivedLinesOfTab(lines: ReceivedLine[], tab: LineTab): ReceivedLine[] {
  if (tab === 'all') return lines;
  return lines.filter((line) => (isShort(line) || !line.confirmed) === (tab === 'open'));
}

/** Labels on goods hold their number between commas. Boxes and pallets are found by a part of their codes. */
export function findLines(lines: ReceivedLine[], text: string): ReceivedLine[] {
  if (text.includes(',')) return lines.filter(({ itemNum }) => itemNum === Number(text.split(',')[1]));
  return filterItemsByKeywords(
    lines,
    text,
    ({ boxCodes, palletNumbers }, matched) =>
      matched || [boxCodes, palletNumbers].some((codes) => !!codes && codes.includes(text)),
  );
}
