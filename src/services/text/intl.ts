type Values = Record<string, string | number>;

interface Message {
  defaultMessage: string;
  /** Distinguishes equal Chinese texts with different translations, such as the state "下架" and its button. */
  description?: string;
}

type Lookup = (descriptor: Message, values?: Values) => string;

/** Texts of one language by the ids of their messages. */
export type Catalogue = Record<string, string>;

/** A value, with the slash before it or the brackets around it: "¥{price}/{unit}", "数量({unit})", "Quantity ({unit})". */
const PLACEHOLDER = / ?\(\{(\w+)\}\)|\/?\{(\w+)\}/g;
/** The value at the end of a label. */
const LABELLED = /[：:] ?\{(\w+)\}$/;

/**
 * Returns the function that fills values into a message. "{name}" stands for a value, two apostrophes for one. A label
 * without a value ends with "--": "规格：--". A missing value takes its slash or brackets along, as goods may lack their
 * unit: "¥5.00", "数量".
 */
export function lookupIn(catalogue: Catalogue = {}): Lookup {
  return (descriptor, values = {}) => {
    // The compiler adds the id.
    const { id, defaultMessage } = descriptor as { id: string; defaultMessage: string };
    const text = catalogue[id] ?? defaultMessage;
    const written = (name: string) => String(values[name] ?? '');
    const filled = text.replace(/''/g, "'").replace(PLACEHOLDER, (whole, bracketed, plain) => {
      const value = written(bracketed ?? plain);
      return value && whole.replace(/\{\w+\}/, () => value);
    });
    const last = LABELLED.exec(text)?.[1];
    return last && !written(last) ? `${filled}--` : filled;
  };
}

let lookup: Lookup | undefined;

/**
 * Returns the text in the current language for a Chinese message: `$t({ defaultMessage: '确定' })`. The compiler makes
 * the id from the text and the description. Before the language is known the descriptor is returned unchanged, so
 * tables of labels are built when they are used, not when their module loads.
 */
export const $t: Lookup = (descriptor, values) =>
  lookup ? lookup(descriptor, values) : (descriptor as unknown as string);

export function setLookup(current: Lookup): void {
  lookup = current;
}

/** Calls the function with Chinese texts in any language, for names that are also sent or stored. */
export function inChinese<Made>(make: () => Made): Made {
  const spoken = lookup;
  lookup = lookupIn();
  try {
    return make();
  } finally {
    lookup = spoken;
  }
}

/** Returns the function that looks texts up. Each language has a new one, which tells when kept texts are outdated. */
export const getLookup = (): Lookup | undefined => lookup;
