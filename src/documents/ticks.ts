import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { LineChange } from '#/services/documents/lineRules';
import { quantityIn } from '#/services/documents/quantityText';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** The received quantity of a line, and that of its free goods. */
type Arrived = Required<Pick<LineChange, 'useQty' | 'presentUseQty'>> & Pick<LineChange, 'qty' | 'presentUnit'>;

/** Goods may have been weighed before their pieces were counted, so both quantities are named. */
export const NOTHING: Arrived = { useQty: 0, qty: 0, presentUseQty: 0 };

/**
 * Returns the first quantity of a line that is scanned or weighed. Free goods that are all that is still to come are
 * there from the beginning, as nobody would scan them.
 */
export const beforeCount = (expected: Arrived): Arrived => (expected.useQty ? NOTHING : expected);

/** A line of goods that are received. */
export interface Countable extends OrderLine {
  /**
   * Whether the quantity was scanned, weighed or typed, even as 0. False while it is only the ordered one, also with a
   * tick. Absent in lines that never expected anything, and in those of earlier versions.
   */
  isCounted?: boolean;
}

export interface Expectation {
  kind: LineSubject['kind'];
  /** The expected quantity, in the units of the line. */
  expected: Arrived;
}

/** Whether only free goods are still to come. They aren't counted: a scan ticks all of them. */
export const isOnlyFree = ({ expected }: Expectation): boolean => !expected.useQty && !!expected.presentUseQty;

/**
 * Ticks or unticks a line that is scanned or weighed. A tick enters the expected quantity, and unticking the first one,
 * unless the line was counted.
 */
export function countedByTick<Line extends Countable>(
  line: Line,
  isTicked: boolean,
  { kind, expected }: Expectation,
): Line {
  const [before, after] = isTicked ? [beforeCount(expected), expected] : [expected, beforeCount(expected)];
  const isUntouched = line.itemUseQty === before.useQty && (line.itemPresentUseQty ?? 0) === before.presentUseQty;
  return isUntouched && !line.isCounted ? { ...changeLine(line, after, { kind }).line, isCounted: false } : line;
}

/**
 * Returns how the quantity of a scanned or weighed line changes. Its free goods aren't counted apart: they come with the
 * first unit and go with the last, unless the line began with them or the user has typed another number.
 */
export const withFreeGoods = <Line extends Countable>({ kind, expected }: Expectation): LineSubject<Line> => ({
  kind,
  follow(line, _, before) {
    const { presentUseQty: all, presentUnit } = expected;
    const hasBegun = !!line.itemUseQty;
    const [usual, next] = hasBegun ? [0, all] : [all, beforeCount(expected).presentUseQty];
    if (!all || hasBegun === !!before.itemUseQty || (line.itemPresentUseQty ?? 0) !== usual) return line;
    return changeLine(line, { presentUnit, presentUseQty: next }, { kind }).line;
  },
});

/** Whether a line that is scanned or weighed has no quantity yet. */
export const isUncounted = ({ isCounted, itemUseQty }: Countable): boolean => isCounted === false && !itemUseQty;

/** Returns the line that a scan adds to. The first scan replaces a quantity that was only expected or ticked. */
export const countedSoFar = <Line extends Countable>(line: Line, kind: LineSubject['kind']): Line =>
  line.isCounted === false ? changeLine(line, NOTHING, { kind }).line : line;

/** Says that the first scan has replaced the quantity of a ticked line. */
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

/** Asks before all lines are ticked. `uncounted` lines get the quantity of the document. */
export const askToTickAll = (uncounted: number): Promise<boolean> =>
  confirm(
    uncounted
      ? $t({ defaultMessage: '确认全选收货吗?未清点的{count}个商品将按单据数量收货。' }, { count: uncounted })
      : $t({ defaultMessage: '确认全选收货吗?' }),
    { title: $t({ defaultMessage: '全选' }), type: 'clear' },
  );
