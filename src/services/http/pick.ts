/** A record of those of the named fields that the given one holds. */
export const pick = <Item extends object, Field extends keyof Item>(
  item: Item,
  fields: readonly Field[],
): Partial<Pick<Item, Field>> =>
  Object.fromEntries(fields.flatMap((field) => (field in item ? [[field, item[field]]] : []))) as Partial<
    Pick<Item, Field>
  >;
