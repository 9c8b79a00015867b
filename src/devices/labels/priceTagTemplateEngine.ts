import { writeCPCL } from '#/devices/labels/cpcl';
import { evaluate } from '#/devices/labels/expression';
import { type LabelOptions, type LabelText, type PrintedLabel, plainText, toDots } from '#/devices/labels/label';
import { type TSCOptions, writeTSC } from '#/devices/labels/tsc';

interface Point {
  x: number;
  y: number;
}
interface Extent {
  width: number;
  height: number;
}

/** A label layout of the standard form, with 96 pixels an inch. */
export interface StandardPriceTagTemplate {
  page: { size: Extent; padding?: { left?: number; top?: number } };
  elements: (
    | { type: 'barcode'; attr: { format?: string; showText?: boolean; position: Point; size: Extent; text: string } }
    | {
        type: 'field';
        attr: {
          text: string;
          position: Point;
          size: Extent;
          font?: { fontSize?: number; bold?: boolean };
          align?: { horizontal?: LabelText['textAlign']; vertical?: LabelText['verticalAlign'] };
        };
      }
  )[];
}

/** A field that a template may print. */
export interface PriceTagField {
  price_tag_print_id?: string | number;
  /** The parent of the field. */
  price_tag_print_partner_id?: string | number;
  /** The name of the property that it reads. */
  key: string;
  name: string;
  value?: unknown;
  price_tag_print_memo?: string;
}

/** Maps the names of a field and its ancestors, joined by ".", to their keys. */
type NameKeyMap = Map<string, string[]>;

export type LabelItem = Record<string, unknown>;

export function getNameKeyMap(fields: PriceTagField[]): NameKeyMap {
  const nodes = new Map(
    fields.map((field) => [field.price_tag_print_id ?? field.key, { field, name: field.name, keys: [field.key] }]),
  );
  const map: NameKeyMap = new Map();
  for (const node of nodes.values()) {
    const parent = nodes.get(node.field.price_tag_print_partner_id ?? '');
    if (parent && parent !== node) {
      node.name = `${parent.name}.${node.field.name}`;
      node.keys = [...parent.keys, node.field.key];
    }
    if ('value' in node.field) map.set(node.name, node.keys);
  }
  return map;
}

/** Reads a value by its keys, through records and the entries of lists. A key may itself be a dotted path. */
const follow = (value: unknown, keys: string[]): unknown =>
  keys
    .flatMap((key) => key.split('.'))
    .reduce<unknown>((found, key) => {
      const read = (from: unknown) =>
        typeof from === 'object' && from !== null && Object.hasOwn(from, key) ? (from as LabelItem)[key] : undefined;
      return Array.isArray(found) ? found.map(read) : read(found);
    }, value);

/** Matches the innermost placeholders, which contain no others. */
const PLACEHOLDER = /\$\{([^{}]+)\}/g;
/** Two private characters that don't occur in texts. */
const MARK = /\ue000(\d+)\ue001/g;

/**
 * Replaces the placeholders of a text with an item's data, the inner ones first. Inserted data is kept under a mark
 * until the end, so that goods named "${…}" are printed with that name.
 */
export function parseTemplate(text: string, names: NameKeyMap, item: LabelItem = {}): string {
  const data: string[] = [];
  const setAside = (value: string) => `\ue000${data.push(value) - 1}\ue001`;
  const unmark = (marked: string) => marked.replace(MARK, (_, i) => data[Number(i)] ?? '');
  /** Null is a known property without a value, which prints nothing. An unknown property makes the expression fail. */
  const read = (name: string) => {
    const keys = name.split('$');
    return Object.hasOwn(item, keys[0]!) ? (follow(item, keys) ?? null) : undefined;
  };

  const resolve = (inner: string): string => {
    const keys = names.get(inner);
    if (keys) {
      const value = follow(item, keys);
      // A list can't be printed, but an expression around it can use it by its path.
      return typeof value === 'object' && value !== null ? keys.join('$') : setAside(String(value ?? ''));
    }
    try {
      return setAside(evaluate(inner, read));
    } catch (error) {
      console.warn(error);
      return setAside(inner);
    }
  };

  let resolved = plainText(text);
  for (let before = ''; before !== resolved; ) {
    before = resolved;
    resolved = resolved.replace(PLACEHOLDER, (_, inner: string) => resolve(unmark(inner)));
  }
  return unmark(resolved);
}

const dots = toDots(96);

/** Returns the label for an item's data, in dots. */
function getStandardElements(template: StandardPriceTagTemplate, names: NameKeyMap, item: LabelItem): PrintedLabel {
  const { size, padding } = template.page;
  const label: PrintedLabel = {
    width: dots(size.width),
    height: dots(size.height),
    left: dots(padding?.left),
    top: dots(padding?.top),
    texts: [],
    barcodes: [],
  };
  for (const { type, attr } of template.elements) {
    if (type !== 'barcode' && type !== 'field') continue;
    const place = {
      x: dots(attr.position.x),
      y: dots(attr.position.y),
      width: dots(attr.size.width),
      height: dots(attr.size.height),
    };
    const text = parseTemplate(attr.text, names, item);
    if (type === 'barcode') label.barcodes.push({ ...place, drawText: !!attr.showText, barcode: text });
    else {
      const { font, align } = attr;
      label.texts.push({
        ...place,
        text,
        size: dots(font?.fontSize),
        bold: !!font?.bold,
        textAlign: align?.horizontal ?? 'left',
        verticalAlign: align?.vertical ?? 'top',
      });
    }
  }
  return label;
}

export const getStdCPCL = (
  template: StandardPriceTagTemplate,
  item: LabelItem,
  copies: number,
  options: LabelOptions,
  names: NameKeyMap,
): string => writeCPCL(getStandardElements(template, names, item), copies, options);

export const getStdTSC = (
  template: StandardPriceTagTemplate,
  item: LabelItem,
  copies: number,
  options: TSCOptions,
  names: NameKeyMap,
): string => writeTSC(getStandardElements(template, names, item), copies, options);
