import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { labelledGoods } from '#/trade/transfer/in/labelledGoods';
import { arrivingTransfers } from '#/trade/transfer/in/receiptLines';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';

/** The open lines, the completely received ones, or all. */
export type LineTab = 'open' | 'received' | 'all';

export function receivedLinesOfTab(lines: ReceivedLine[], tab: LineTab): ReceivedLine[] {
  if (tab === 'all') return lines;
  return lines.filter((line) => (arrivingTransfers.isShort(line) || !line.confirmed) === (tab === 'open'));
}

/** Returns the lines that match a text. Boxes and pallets are found by a part of their codes. */
export function findLines(lines: ReceivedLine[], text: string): ReceivedLine[] {
  const labelled = labelledGoods(text);
  if (labelled !== undefined) return lines.filter(({ itemNum }) => itemNum === labelled);
  return filterItemsByKeywords(
    lines,
    text,
    ({ boxCodes, palletNumbers }, matched) =>
      matched || [boxCodes, palletNumbers].some((codes) => !!codes && codes.includes(text)),
  );
}
