import type { OrderLine } from '#/services/goods/records';
import { difference, round } from '#/services/numbers/round';

/** A line whose goods are counted up to its quantity. */
export interface ReviewedLine extends OrderLine {
  /** The count so far, in the use unit. The back office sends null for none. */
  checkUseQty?: number;
  /** Several dates are joined by ",". */
  itemProducingDate?: string;
}

export const reviewedCount = ({ checkUseQty }: ReviewedLine): number => checkUseQty ?? 0;
/**
 * Returns the open quantity, rounded to the decimals that users can type: 5 cartons of 24 are counted as 0.208 cases.
 */
export const leftToCount = (line: ReviewedLine): number => round(difference(line.itemUseQty, reviewedCount(line)), 3);
export const isReviewed = (line: ReviewedLine): boolean => leftToCount(line) <= 0;
/** Returns whether the count is above the quantity of the line. */
export const isOvercounted = (line: ReviewedLine): boolean => leftToCount(line) < 0;

/** Lines that are still open, fully counted lines, and all lines in their order. */
export type ReviewTab = 'open' | 'reviewed' | 'all';

export function reviewedLinesOfTab<Line extends ReviewedLine>(lines: Line[], tab: ReviewTab): Line[] {
  if (tab === 'all') return lines;
  if (tab === 'open') return lines.filter((line) => !isReviewed(line));
  return [...lines.filter(isOvercounted), ...lines.filter((line) => isReviewed(line) && !isOvercounted(line))];
}

/**
 * Returns the lines after a count. The counted line moves to the top. With `stays` it keeps its place, for users who go
 * through the whole list.
 */
export function counted<Line extends ReviewedLine>(
  lines: readonly Line[],
  line: Line,
  checkUseQty: number,
  stays = false,
): Line[] {
  const changed = { ...line, checkUseQty };
  if (stays) return lines.map((each) => (each === line ? changed : each));
  return [changed, ...lines.filter((each) => each !== line)];
}

/** Returns the numbers of open and of reviewed lines. */
export const progressOf = (lines: readonly ReviewedLine[]): Record<'open' | 'reviewed', number> => {
  const reviewed = lines.filter(isReviewed).length;
  return { open: lines.length - reviewed, reviewed };
};

/** Divides a count among the merged lines: each gets up to its quantity, the last one gets the rest. */
export function shareCount(count: number, quantities: readonly number[]): number[] {
  let left = count;
  return quantities.map((quantity, i) => {
    const share = i === quantities.length - 1 ? left : Math.min(left, quantity);
    left = difference(left, share);
    return share;
  });
}
