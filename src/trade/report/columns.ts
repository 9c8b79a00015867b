import { may } from '#/services/rights/may';
import type { ColumnFlags, ColumnSort, ReportColumn, ReportGroup } from '#/trade/report/report';

/** Returns the figure that a column belongs to. "*cost" and "costRatio" would also reveal the cost. */
const figureOf = (key: string): string => key.replace(/^\*|(Ratio|GoalsRate)$/g, '');

/** Returns a test for names of columns that the user may not see. */
export function hiddenNames(columns: readonly Pick<ReportColumn, 'key' | 'authority'>[]): (name: string) => boolean {
  const hidden = columns.filter(({ authority }) => authority && !may(authority)).map(({ key }) => key);
  return (name) => hidden.includes(name) || hidden.includes(figureOf(name));
}

/** Returns the columns that the user may see. Report screens only request, show and sort these. */
export function permittedColumns(columns: readonly ReportColumn[]): ReportColumn[] {
  const isHidden = hiddenNames(columns);
  return columns.filter(({ key }) => !isHidden(key));
}

/** Whether a column has a card in the upper half of a report. */
export const hasCard = ({ hiddenInSummary }: ReportColumn): boolean => !hiddenInSummary;

export const columnsOfGroup = (
  columns: readonly ReportColumn[],
  { key, compares }: Pick<ReportGroup, 'key' | 'compares'>,
): ReportColumn[] =>
  columns
    .filter(({ onlyInGroup }) => !onlyInGroup || onlyInGroup === key)
    .map((column) => (compares === false ? { ...column, compares } : column));

export const isTicked = (flags: ColumnFlags, { key, otherKey = key, defaultHidden }: ReportColumn): boolean =>
  flags[key] ?? flags[otherKey] ?? !defaultHidden;

export const tickedColumns = (columns: readonly ReportColumn[], flags: ColumnFlags): ReportColumn[] =>
  columns.filter((column) => isTicked(flags, column));

/**
 * Returns the ticks that "显示字段" starts with. Later flags replace earlier ones. Flags for unknown columns are ignored,
 * and so are flags that would leave no column.
 */
export function flagsOf(columns: readonly ReportColumn[], ...stored: unknown[]): ColumnFlags {
  let flags: ColumnFlags = Object.fromEntries(columns.map((column) => [column.key, !column.defaultHidden]));
  for (const each of stored) {
    if (!each || typeof each !== 'object' || Array.isArray(each)) continue;
    const given = each as Record<string, unknown>;
    const known = columns.flatMap(({ key, otherKey = key }) => {
      const flag = given[key] ?? given[otherKey];
      return typeof flag === 'boolean' ? [[key, flag] as const] : [];
    });
    const next = { ...flags, ...Object.fromEntries(known) };
    if (Object.values(next).includes(true)) flags = next;
  }
  return flags;
}

/** Returns the ticks that "显示字段" starts with where the device stores a complete choice. Newer columns aren't ticked. */
export const keptFlags = (columns: readonly ReportColumn[], kept: unknown): ColumnFlags =>
  flagsOf(columns, { ...Object.fromEntries(columns.map(({ key }) => [key, false])), ...(kept as object | undefined) });

/** Returns the order unless its column isn't shown, as the order of the rows could reveal a hidden figure. */
export const allowedSort = (sort: ColumnSort | undefined, columns: readonly ReportColumn[]): ColumnSort | undefined =>
  sort && columns.some(({ key }) => key === sort[0]) ? sort : undefined;

/**
 * Returns the order after a press on a column: largest first, then smallest first, then unsorted if the list allows it.
 */
export function nextColumnSort(
  sort: ColumnSort | undefined,
  key: string,
  mayBeUnsorted: boolean,
): ColumnSort | undefined {
  if (sort?.[0] !== key) return [key, 'DESC'];
  if (sort[1] === 'DESC') return [key, 'ASC'];
  return mayBeUnsorted ? undefined : [key, 'DESC'];
}
