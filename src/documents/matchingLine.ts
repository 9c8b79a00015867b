import type { GoodsRecord, OrderLine } from '#/services/goods/records';

/** The lines of the goods, which may stand there several times: in lots, or at several prices. Some say 0 for no grade. */
export const linesOfGoods = <Line extends OrderLine>(
  lines: readonly Line[],
  { itemNum, itemGradeNum }: Pick<GoodsRecord, 'itemNum' | 'itemGradeNum'>,
): Line[] => lines.filter((line) => line.itemNum === itemNum && (line.itemGradeNum || 0) === (itemGradeNum || 0));

/**
 * The line that a list of goods shows beside a product. Lists name a graded product once, while its lines name the grade:
 * there the first of them counts.
 */
export const listedLine = <Line extends OrderLine>(
  lines: readonly Line[],
  { itemNum, itemGradeNum }: Pick<GoodsRecord, 'itemNum' | 'itemGradeNum'>,
): Line | undefined =>
  lines.find((line) => line.itemNum === itemNum && (!itemGradeNum || line.itemGradeNum === itemGradeNum));

/** The fields that identify a line. Lines that were stored before they had numbers have none. */
export type LineIdentity = Pick<OrderLine, 'itemNum' | 'itemGradeNum' | 'orderDetailNum'>;

/** Returns the line as the document holds it now. */
export const storedLine = <Line extends OrderLine>(lines: readonly Line[], line: LineIdentity): Line | undefined =>
  linesOfGoods(lines, line).find(({ orderDetailNum }) => orderDetailNum === line.orderDetailNum);

/** The line of the other document that this one belongs to: the one with its number, else the first of its goods. */
export function matchingLine<Line extends OrderLine>(lines: readonly Line[], line: LineIdentity): Line | undefined {
  return storedLine(lines, line) ?? linesOfGoods(lines, line)[0];
}
