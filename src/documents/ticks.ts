import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { quantityIn } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** How much has come of a line, and how much with it for free. */
type Arrived = Required<Pick<LineChange, 'useQty' | 'presentUseQty'>> & Pick<LineChange, 'presentUnit'>;

/** What lines begin with that are scanned or weighed. The others begin with what is to come. */
export const NOTHING: Arrived = { useQty: 0, presentUseQty: 0 };

/** A line of what is received. */
export interface Countable extends OrderLine {
  /**
   * Whether somebody has scanned, weighed or typed how much has come, be it nothing. It is false as long as the quantity is
   * only what was ordered, also with a tick. Lines that never expected anything, and those of earlier versions, don't have it.
   */
  isCounted?: boolean;
}

interface Expectation {
  kind: LineSubject['kind'];
  /** What is to come, in the units of the line. */
  expected: Arrived;
}

/**
 * A line that began with nothing, once it is ticked off: all that was expected has come, unless somebody has counted it.
 * Without its tick it is empty again.
 */
export function countedByTick<Line extends Countable>(
  line: Line,
  isTicked: boolean,
  { kind, expected }: Expectation,
): Line {
  const [before, after] = isTicked ? [NOTHING, expected] : [expected, NOTHING];
  const isUntouched = line.itemUseQty === before.useQty && (line.itemPresentUseQty ?? 0) === before.presentUseQty;
  return isUntouched && !line.isCounted ? { ...changeLine(line, after, { kind }).line, isCounted: false } : line;
}

/** The line as a scan adds to it: what was only expected, or came with a tick, gives way to the first one. */
export const countedSoFar = <Line extends Countable>(line: Line, kind: LineSubject['kind']): Line =>
  line.isCounted === false ? changeLine(line, NOTHING, { kind }).line : line;

/** Tells whoever has ticked a line that its quantity has given way to the first scan. */
export function tellCountedAnew({ isCounted, itemUseQty, itemUseUnit }: Countable, wasTicked: boolean | undefined) {
  if (!wasTicked || isCounted !== false || !itemUseQty) return;
  const quantity = quantityIn(itemUseQty, itemUseUnit);
  Toast.info($t({ defaultMessage: '勾选的{quantity}不再计入，已重新清点' }, { quantity }));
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
