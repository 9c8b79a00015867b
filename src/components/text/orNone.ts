/** Shown in place of a missing value. */
export const NONE = '--';

/** What is shown of a value: "--" where there is none. */
export const orNone = <Value>(value: Value): NonNullable<Value> | typeof NONE =>
  value === undefined || value === null || value === '' ? NONE : value;
