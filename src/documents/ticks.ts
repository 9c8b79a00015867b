import { confirm } from '#/components/overlay/ask';
import { changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Expectation {
  kind: LineSubject['kind'];
  /** What is to come, in the unit of the line. */
  expected: number;
  /** What comes free with the line, where that begins empty, too. */
  presents?: Required<Pick<LineChange, 'presentUseQty' | 'presentUnit'>>;
}

/**
 * A line that began empty, to be scanned or weighed, once it is ticked off: all that was expected has come, unless
 * somebody has counted it. Without its tick a line that holds just that is empty again.
 */
export function countedByTick<Line extends OrderLine>(
  line: Line,
  isTicked: boolean,
  { kind, expected, presents }: Expectation,
): Line {
  const counted = (held: number, all: number) => (held === (isTicked ? 0 : all) ? (isTicked ? all : 0) : held);
  const { itemUseQty, itemPresentUseQty = 0 } = line;
  const change: LineChange = { useQty: counted(itemUseQty, expected) };
  const presentUseQty = presents ? counted(itemPresentUseQty, presents.presentUseQty) : itemPresentUseQty;
  if (presentUseQty !== itemPresentUseQty) Object.assign(change, { ...presents, presentUseQty });
  return changeLine(line, change, { kind }).line;
}

/** Asked before all lines are ticked off. Those that nobody has counted are named, as they count as the document says. */
export const agreesToTickAll = (uncounted: number): Promise<boolean> =>
  confirm(
    uncounted
      ? $t({ defaultMessage: '确认全选收货吗?未清点的{count}个商品将按单据数量收货。' }, { count: uncounted })
      : $t({ defaultMessage: '确认全选收货吗?' }),
    { title: $t({ defaultMessage: '全选' }), type: 'clear' },
  );
