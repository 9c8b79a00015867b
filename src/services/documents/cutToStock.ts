import { moneyFollows } from '#/services/documents/lineRules';
import type { OrderLine } from '#/services/goods/records';
import { inUnit } from '#/services/goods/units';
import { difference, sum, toMultiple } from '#/services/numbers/round';

interface Cut<Line> {
  /** Returns the stock of a line's product, in base units. Undefined without a limit. */
  available: (line: Line) => number | undefined;
  /** Returns the line with a smaller quantity in its use unit, changed by `changeLine`. Undefined removes the line. */
  lower: (line: Line, useQty: number) => Line | undefined;
  /** Returns the number that the quantity must be a multiple of. */
  multiple?: (line: Line) => number;
}

/**
 * Reduces lines to the stock. Lines of one product share the stock in any units, the first lines first. No quantity is
 * raised.
 */
export function cutToStock<Line extends OrderLine>(
  lines: readonly Line[],
  { available, lower, multiple }: Cut<Line>,
): Line[] {
  const taken = new Map<number, number>();
  return lines.flatMap((line) => {
    const limit = available(line);
    if (limit === undefined) return line;
    const before = taken.get(line.itemNum) ?? 0;
    const left = Math.max(difference(limit, before), 0);
    const most = toMultiple(inUnit(left, line.itemUseRate), multiple?.(line) || 0, 'down');
    const lowered = line.itemQty <= left ? line : lower(line, most);
    // 4.992 kilos are 0.208 boxes of 24, which would otherwise be 5 kilos.
    const kept = lowered && lowered.itemQty > left ? moneyFollows({ ...lowered, itemQty: left }, lowered) : lowered;
    taken.set(line.itemNum, sum([before, kept?.itemQty]));
    return kept ?? [];
  });
}
