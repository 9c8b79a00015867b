import { confirm } from '#/components/overlay/ask';
import { changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** How much has come of a line, and how much with it for free. */
type Arrived = Required<Pick<LineChange, 'useQty' | 'presentUseQty'>> & Pick<LineChange, 'presentUnit'>;

/** What lines begin with that are scanned or weighed. The others begin with what is to come. */
export const NOTHING: Arrived = { useQty: 0, presentUseQty: 0 };

interface Expectation {
  kind: LineSubject['kind'];
  /** What is to come, in the units of the line. */
  expected: Arrived;
  /** Somebody has said how much has come, be it nothing. */
  isCounted?: boolean;
}

/**
 * A line that began with nothing, once it is ticked off: all that was expected has come, unless somebody has counted it.
 * Without its tick it is empty again.
 */
export function countedByTick<Line extends OrderLine>(
  line: Line,
  isTicked: boolean,
  { kind, expected, isCounted }: Expectation,
): Line {
  const [before, after] = isTicked ? [NOTHING, expected] : [expected, NOTHING];
  const isUntouched = line.itemUseQty === before.useQty && (line.itemPresentUseQty ?? 0) === before.presentUseQty;
  return isUntouched && !isCounted ? changeLine(line, after, { kind }).line : line;
}

/** How many lines have got their quantities from a tick. */
export const countedByTicks = (lines: readonly OrderLine[], ticked: readonly OrderLine[]): number =>
  ticked.filter(({ itemQty, itemPresentQty }, i) => {
    const before = lines[i]!;
    return itemQty !== before.itemQty || itemPresentQty !== before.itemPresentQty;
  }).length;

/** Asked before all lines are ticked off. It says how many count as the document says, as nobody has counted them. */
export const askToTickAll = (uncounted: number): Promise<boolean> =>
  confirm(
    uncounted
      ? $t({ defaultMessage: '确认全选收货吗?未清点的{count}个商品将按单据数量收货。' }, { count: uncounted })
      : $t({ defaultMessage: '确认全选收货吗?' }),
    { title: $t({ defaultMessage: '全选' }), type: 'clear' },
  );
