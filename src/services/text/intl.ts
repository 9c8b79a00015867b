type Values = Record<string, string | number>;

interface Message {
  defaultMessage: string;
  /** Tells apart what is one text in Chinese and two in other languages, such as the state "下架" and its button. */
  description?: string;
}

type Lookup = (descriptor: Message, values?: Values) => string;

/** Texts of one language by the ids of their messages. */
export type Catalogue = Record<string, string>;

const PLACEHOLDER = /\{(\w+)\}/g;
/** The value that a label ends with. */
const LABELLED = /[：:] ?\{(\w+)\}$/;

/**
 * Puts the values into the message, which writes "{name}" for a value and two apostrophes for one. A label without a
 * value reads "规格：--".
 */
export function lookupIn(catalogue: Catalogue = {}): Lookup {
  return (descriptor, values = {}) => {
    // The compiler adds the id.
    const { id, defaultMessage } = descriptor as { id: string; defaultMessage: string };
    const text = catalogue[id] ?? defaultMessage;
    const filled = text.replace(/''/g, "'").replace(PLACEHOLDER, (_, name) => String(values[name] ?? ''));
    const last = LABELLED.exec(text)?.[1];
    return last && String(values[last] ?? '') === '' ? `${filled}--` : filled;
  };
}

let lookup: Lookup | undefined;

/**
 * The text of the current locale for a Chinese message: `$t({ defaultMessage: '确定' })`.
 * Its id is made from the text, and its description, when the code is compiled. Before the language is known the descriptor comes back
 * unchanged, so tables of labels are built when they are used, not when their module loads.
 */
export const $t: Lookup = (descriptor, values) =>
  lookup ? lookup(descriptor, values) : (descriptor as unknown as string);

export function setLookup(current: Lookup): void {
  lookup = current;
}

/** What is made with the Chinese texts, whatever is spoken: for names that are also sent or stored. */
export function inChinese<Made>(make: () => Made): Made {
  const spoken = lookup;
  lookup = lookupIn();
  try {
    return make();
  } finally {
    lookup = spoken;
  }
}

/** Returns the function that looks texts up: a new one for each language, so whoever keeps texts compares it. */
export const getLookup = (): Lookup | undefined => lookup;
