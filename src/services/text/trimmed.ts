/** Trims all texts of a record. */
export const trimmed = <Fields extends object>(record: Fields): Fields =>
  Object.fromEntries(
    Object.entries(record).map(([field, value]) => [field, typeof value === 'string' ? value.trim() : value]),
  ) as Fields;
