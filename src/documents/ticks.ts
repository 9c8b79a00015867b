import { confirm } from '#/components/overlay/ask';
import { changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Expectation {
  kind: LineSubject['kind'];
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

/** Asked before all lines are ticked off. Those that nobody has counted are named, as they count as the document says. */
export const agreesToTickAll = (uncounted: number): Promise<boolean> =>
  confirm(
    uncounted
      ? $t({ defaultMessage: '确认全选收货吗?未清点的{count}个商品将按单据数量收货。' }, { count: uncounted })
      : $t({ defaultMessage: '确认全选收货吗?' }),
    { title: $t({ defaultMessage: '全选' }), type: 'clear' },
  );
