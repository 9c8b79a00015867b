import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { arrivingTransfers } from '#/trade/transfer/in/receiptLines';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';

/** The open lines, the completely received ones, or all. */
export type LineTab = 'open' | 'received' | 'all';

export function receivedLinesOfTab(lines: ReceivedLine[], tab: LineTab): ReceivedLine[] {
  if (tab === 'all') return lines;
  return lines.filter((line) => (arrivingTransfers.isShort(line) || !line.confirmed) === (tab === 'open'));
}

/**
 * Returns the lines that match a text. Labels hold the number of the goods between commas. Boxes and pallets are found
 * by a part of their codes.
 */
export function findLines(lines: ReceivedLine[], text: string): ReceivedLine[] {
  if (text.includes(',')) return lines.filter(({ itemNum }) => itemNum === Number(text.split(',')[1]));
  return filterItemsByKeywords(
    lines,
    text,
    ({ boxCodes, palletNumbers }, matched) =>
      matched || [boxCodes, palletNumbers].some((codes) => !!codes && codes.includes(text)),
  );
}
