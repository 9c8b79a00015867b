import { changeLine } from '#/services/documents/changeLine';
import type { BoundedKind } from '#/services/documents/quantityBounds';
import type { OrderLine } from '#/services/goods/records';

interface Expectation {
  kind: Extract<BoundedKind, 'receipt' | 'deliveryReceipt'>;
  /** What is to come, in the unit of the line. */
  expected: number;
}

/**
 * A line that began empty, to be scanned or weighed, once it is ticked off: all that was expected has come, unless
 * somebody has counted it. Without its tick a line that holds just that is empty again.
 */
export function countedByTick<Line extends OrderLine>(
  line: Line,
  isTicked: boolean,
  { kind, expected }: Expectation,
): Line {
  const [before, after] = isTicked ? [0, expected] : [expected, 0];
  return line.itemUseQty === before ? changeLine(line, { useQty: after }, { kind }).line : line;
}
