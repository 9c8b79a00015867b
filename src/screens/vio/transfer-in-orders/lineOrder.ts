import type { ReceivedLine } from '#/trade/transfer/in/mergedLines';

/** What the lines can be sorted by; as they stand in the order unless the user chooses otherwise. */
export type LineOrder = 'itemOrderNumber' | 'itemName' | 'itemCode';

export function sortedLines(lines: ReceivedLine[], by: LineOrder | undefined): ReceivedLine[] {
  if (!by) return lines;
  return [...lines].sort((one, other) => {
    if (by === 'itemOrderNumber')
      return (one[by] ?? Number.POSITIVE_INFINITY) - (other[by] ?? Number.POSITIVE_INFINITY);
    return one[by].localeCompare(other[by], 'zh');
  });
}
