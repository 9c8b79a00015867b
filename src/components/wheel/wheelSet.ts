export interface Option<T> {
  value: T;
  label: string;
}

/** An option that leads to options of its own on the next wheel. */
export interface Branch<T> extends Option<T> {
  children?: readonly Branch<T>[] | null;
}

/** What a row of wheels offers. */
export interface WheelSet<T> {
  /** How many wheels there are at most. */
  count: number;
  /** The options of the next wheel, given what the wheels before it show. */
  options(before: readonly T[]): readonly Option<T>[];
  /** The place of the option that stands in for a wanted value that is not offered. Otherwise it is the first. */
  nearest?(options: readonly Option<T>[], wanted: T): number;
  /** What a screen reader calls each wheel. */
  names?: readonly string[];
}

/** One wheel: its options and the place of the one it shows. */
export interface Column<T> {
  options: readonly Option<T>[];
  index: number;
}

/** Wheels that do not depend on each other. */
export const independent = <T>(columns: readonly (readonly Option<T>[])[], names?: readonly string[]): WheelSet<T> => ({
  count: columns.length,
  options: ({ length }) => columns[length] ?? [],
  names,
});

const depth = <T>(branches: readonly Branch<T>[] | null | undefined): number =>
  branches?.length ? 1 + Math.max(...branches.map(({ children }) => depth(children))) : 0;

/** Wheels of which each offers what the choice before it leads to. */
export const cascade = <T>(tree: readonly Branch<T>[], wheels: number): WheelSet<T> => ({
  count: Math.min(wheels, depth(tree)),
  options: (before) =>
    before.reduce<readonly Branch<T>[]>(
      (branches, chosen) => branches.find(({ value }) => value === chosen)?.children ?? [],
      tree,
    ),
});

/** What the wheels show for the wanted values. */
export function settle<T>(set: WheelSet<T>, wanted: readonly T[]): Column<T>[] {
  const columns: Column<T>[] = [];
  const before: T[] = [];
  while (columns.length < set.count) {
    const options = set.options(before);
    if (!options.length) break;
    const want = wanted[columns.length];
    const found = options.findIndex(({ value }) => value === want);
    const index = found >= 0 || want === undefined ? Math.max(found, 0) : (set.nearest?.(options, want) ?? 0);
    columns.push({ options, index });
    before.push(options[index]!.value);
  }
  return columns;
}

export const choice = <T>(columns: readonly Column<T>[]): T[] =>
  columns.map(({ options, index }) => options[index]!.value);
