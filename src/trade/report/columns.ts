import { may } from '#/services/rights/may';
import type { ColumnFlags, ColumnSort, ReportColumn, ReportGroup } from '#/trade/report/report';

/** The figure that a column tells about: "*cost" and "costRatio" give the cost away too. */
const figureOf = (key: string): string => key.replace(/^\*|(Ratio|GoalsRate)$/g, '');

/** Tells the names that would show what the user may not see. */
export function hiddenNames(columns: readonly Pick<ReportColumn, 'key' | 'authority'>[]): (name: string) => boolean {
  const hidden = columns.filter(({ authority }) => authority && !may(authority)).map(({ key }) => key);
  return (name) => hidden.includes(name) || hidden.includes(figureOf(name));
}

/** The columns that the user may see. Everything a report screen asks for, shows or sorts by is made of these. */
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

export const isTicked = (flags: ColumnFlags, { key, defaultHidden }: ReportColumn): boolean =>
  flags[key] ?? !defaultHidden;

export const tickedColumns = (columns: readonly ReportColumn[], flags: ColumnFlags): ReportColumn[] =>
  columns.filter((column) => isTicked(flags, column));

/** What "显示字段" starts with. Later flags win; those of other columns and flags that leave nothing are ignored. */
export function flagsOf(columns: readonly ReportColumn[], ...stored: unknown[]): ColumnFlags {
  let flags: ColumnFlags = Object.fromEntries(columns.map((column) => [column.key, !column.defaultHidden]));
  for (const each of stored) {
    if (!each || typeof each !== 'object' || Array.isArray(each)) continue;
    const known = columns.flatMap(({ key }) => {
      const flag = (each as Record<string, unknown>)[key];
      return typeof flag === 'boolean' ? [[key, flag] as const] : [];
    });
    const next = { ...flags, ...Object.fromEntries(known) };
    if (Object.values(next).includes(true)) flags = next;
  }
  return flags;
}

/**
 * What "显示字段" starts with where the device keeps a choice of all columns: one that has come since waits for its tick.
 */
export const keptFlags = (columns: readonly ReportColumn[], kept: unknown): ColumnFlags =>
  flagsOf(columns, { ...Object.fromEntries(columns.map(({ key }) => [key, false])), ...(kept as object | undefined) });

/** The order, unless it is by a column that isn't shown here: its order would tell what the user may not see. */
export const allowedSort = (sort: ColumnSort | undefined, columns: readonly ReportColumn[]): ColumnSort | undefined =>
  sort && columns.some(({ key }) => key === sort[0]) ? sort : undefined;

/** A press on a column: the largest first, then the smallest, then unsorted where the list has an order of its own. */
export function nextColumnSort(
  sort: ColumnSort | undefined,
  key: string,
  mayBeUnsorted: boolean,
): ColumnSort | undefined {
  if (sort?.[0] !== key) return [key, 'DESC'];
  if (sort[1] === 'DESC') return [key, 'ASC'];
  return mayBeUnsorted ? undefined : [key, 'DESC'];
}
