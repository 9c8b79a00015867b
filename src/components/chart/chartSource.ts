import { round, sum } from '#/services/numbers/round';

type ChartCell = string | number | undefined | null;

/**
 * The rows of a comparison chart. The first one is the legend: the name of the categories, of the previous period and
 * of the current one. Every further row is a category with a value for each period. A pie has rows of name and value
 * only.
 */
export type ChartSource = readonly (readonly ChartCell[])[];

export const rounded = (cell: ChartCell, digits = 2): ChartCell =>
  typeof cell === 'number' && Number.isFinite(cell) ? round(cell, digits) : cell;

/** The running sums of both periods. Unknown values, such as those of days to come, have none. */
export function runningSums([legend, ...rows]: ChartSource): ChartSource {
  if (!legend) return [];
  const totals = [0, 0];
  const summed = rows.map(([label, ...values]) => [
    label,
    ...totals.map((_, i) => {
      if (Number.isNaN(values[i])) return values[i];
      totals[i] = round(sum([totals[i], values[i]]), 2, 'halfUp');
      return totals[i];
    }),
  ]);
  return [legend, ...summed];
}

/** The shares of the categories in the current period. */
export const currentShares = ([, ...rows]: ChartSource): ChartSource =>
  rows.map(([label, , current]) => [label, current]);
