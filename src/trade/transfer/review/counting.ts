import type { OrderLine } from '#/services/goods/records';
import { difference, round } from '#/services/numbers/round';

/** A line whose goods are counted against the quantity that it names. */
export interface ReviewedLine extends OrderLine {
  /** Counted so far, in the use unit. The back office sends null for none. */
  checkUseQty?: number;
  /** Several dates are joined by ",". */
  itemProducingDate?: string;
}

export const reviewedCount = ({ checkUseQty }: ReviewedLine): number => checkUseQty ?? 0;
/** What is still to be counted, as far as anybody can type: 5 cartons of 24 are counted as 0.208 cases. */
export const leftToCount = (line: ReviewedLine): number => round(difference(line.itemUseQty, reviewedCount(line)), 3);
export const isReviewed = (line: ReviewedLine): boolean => leftToCount(line) <= 0;
/** More was counted than the line names. */
export const isOvercounted = (line: ReviewedLine): boolean => leftToCount(line) < 0;

/** What still has to be counted, what is counted, and all lines as they stand. */
export type ReviewTab = 'open' | 'reviewed' | 'all';

export function reviewedLinesOfTab<Line extends ReviewedLine>(lines: Line[], tab: ReviewTab): Line[] {
  if (tab === 'all') return lines;
  if (tab === 'open') return lines.filter((line) => !isReviewed(line));
  return [...lines.filter(isOvercounted), ...lines.filter((line) => isReviewed(line) && !isOvercounted(line))];
}

/**
 * The lines after one of them was counted. The counted line moves to the top, so that it is at hand. With `stays` it
 * keeps its place, for users who go through the whole list.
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

/** How many lines are open, and how many are reviewed. */
export const progressOf = (lines: readonly ReviewedLine[]): Record<'open' | 'reviewed', number> => {
  const reviewed = lines.filter(isReviewed).length;
  return { open: lines.length - reviewed, reviewed };
};

/** Gives a count back to the lines that it was made for: each up to its own quantity, and the last one the rest. */
export function shareCount(count: number, quantities: readonly number[]): number[] {
  let left = count;
  return quantities.map((quantity, i) => {
    const share = i === quantities.length - 1 ? left : Math.min(left, quantity);
    left = difference(left, share);
    return share;
  });
}
