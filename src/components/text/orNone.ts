/** Shown in place of a missing value. */
export const NONE = '--';

/** Returns the value to show, or "--" if it is missing. */
export const orNone = <Value>(value: Value): NonNullable<Value> | typeof NONE =>
  value === undefined || value === null || value === '' ? NONE : value;
