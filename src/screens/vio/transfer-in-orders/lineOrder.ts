import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';

/** The fields that sort the lines. By default they are in the order of the document. */
export type LineOrder = 'itemOrderNumber' | 'itemName' | 'itemCode';

export function sortedLines(lines: ReceivedLine[], by: LineOrder | undefined): ReceivedLine[] {
  if (!by) return lines;
  return [...lines].sort((one, other) => {
    if (by === 'itemOrderNumber')
      return (one[by] ?? Number.POSITIVE_INFINITY) - (other[by] ?? Number.POSITIVE_INFINITY);
    return one[by].localeCompare(other[by], 'zh');
  });
}
