/** Returns a record with those of the named fields that the given one has. */
export const pick = <Item extends object, Field extends keyof Item>(
  item: Item,
  fields: readonly Field[],
): Partial<Pick<Item, Field>> =>
  Object.fromEntries(fields.flatMap((field) => (field in item ? [[field, item[field]]] : []))) as Partial<
    Pick<Item, Field>
  >;

/** The record without the named fields. */
export const omit = <Item extends object, Field extends keyof Item>(
  item: Item,
  fields: readonly Field[],
): Omit<Item, Field> => {
  const rest = { ...item };
  for (const field of fields) delete rest[field];
  return rest;
};
