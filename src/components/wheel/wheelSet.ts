import type { Option } from '#/services/text/sharedEnums';
/** An option with further options for the next wheel. */
export interface NestedOption<T> extends Option<T> {
  children?: readonly NestedOption<T>[] | null;
}

/** The options of a row of wheels. */
export interface WheelSet<T> {
  /** The largest number of wheels. */
  count: number;
  /** Returns the options of the next wheel for the values of the wheels before it. */
  options(before: readonly T[]): readonly Option<T>[];
  /** Returns the index of the option to use when the wanted value is not offered. Default: the first. */
  nearest?(options: readonly Option<T>[], wanted: T): number;
  /** The names of the wheels for screen readers. */
  names?: readonly string[];
}

/** One wheel: its options and the index of the chosen one. */
interface WheelColumn<T> {
  options: readonly Option<T>[];
  index: number;
}

/** Wheels that do not depend on each other. */
export const independent = <T>(columns: readonly (readonly Option<T>[])[], names?: readonly string[]): WheelSet<T> => ({
  count: columns.length,
  options: ({ length }) => columns[length] ?? [],
  names,
});

const depth = <T>(branches: readonly NestedOption<T>[] | null | undefined): number =>
  branches?.length ? 1 + Math.max(...branches.map(({ children }) => depth(children))) : 0;

/** Wheels whose options depend on the choice on the wheel before. */
export const cascade = <T>(tree: readonly NestedOption<T>[], wheels: number): WheelSet<T> => ({
  count: Math.min(wheels, depth(tree)),
  options: (before) =>
    before.reduce<readonly NestedOption<T>[]>(
      (branches, chosen) => branches.find(({ value }) => value === chosen)?.children ?? [],
      tree,
    ),
});

/** Returns the state of the wheels for the wanted values. */
export function settleWheels<T>(set: WheelSet<T>, wanted: readonly T[]): WheelColumn<T>[] {
  const columns: WheelColumn<T>[] = [];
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

export const chosenOptions = <T>(columns: readonly WheelColumn<T>[]): T[] =>
  columns.map(({ options, index }) => options[index]!.value);
