type Values = Record<string, string | number>;
type Lookup = (descriptor: { defaultMessage: string }, values?: Values) => string;

let lookup: Lookup | undefined;

/**
 * The text of the current locale for a Chinese message: `$t({ defaultMessage: '确定' })`.
 * Its id is made from the text when the code is compiled. Before the first formatter exists the descriptor
 * comes back unchanged, so tables of labels are built when they are used, not when their module loads.
 */
export const $t: Lookup = (descriptor, values) =>
  lookup ? lookup(descriptor, values) : (descriptor as unknown as string);

export function setLookup(current: Lookup): void {
  lookup = current;
}

/** Another one for every language: whoever keeps texts asks whether it is still the same. */
export const getLookup = (): Lookup | undefined => lookup;
