import type { Fields } from './documents';

/**
 * The names on the wire for fields that all documents share. With the head "wholesaleBook" `orderMemo` is
 * `wholesaleBookMemo`, and with the line "bookDetail" `itemUseQty` is `bookDetailUseQty`.
 */
export interface WireNames {
  head?: string;
  line?: string;
  /** The field that holds the lines. */
  lines?: string;
  /** Irregular names: the app's, with those on the wire. */
  names?: Record<string, string>;
}

/** Fields of goods, which have the same name in the lines of all kinds. */
const OF_GOODS = ['itemNum', 'itemGradeNum', 'itemPinyin', 'itemBarcode', 'itemBarcodes', 'itemCostMode', 'itemType'];

const renamed = (record: Fields, nameOf: (name: string) => string): Fields =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [nameOf(name), value]));

/** Replaces the prefix of a name. */
const under = (name: string, from: string, to: string): string =>
  name.startsWith(from) ? to + name.slice(from.length) : name;

export function wireNames({ head = 'order', line = 'item', lines = 'details', names = {} }: WireNames = {}) {
  const own = Object.fromEntries(Object.entries(names).map(([ours, theirs]) => [theirs, ours]));
  const number = line === 'item' ? 'orderDetailNum' : `${line}Num`;

  return {
    toWire: ({ details, ...document }: Fields): Fields => ({
      ...renamed(document, (name) => names[name] ?? under(name, 'order', head)),
      ...(details && {
        [lines]: details.map((each: Fields) =>
          renamed(each, (name) => {
            if (name in names || OF_GOODS.includes(name)) return names[name] ?? name;
            return name === 'orderDetailNum' ? number : under(name, 'item', line);
          }),
        ),
      }),
    }),
    fromWire: ({ [lines]: sent, details = sent, ...body }: Fields): Fields => ({
      ...renamed(body, (name) => own[name] ?? under(name, head, 'order')),
      ...(details && {
        details: details.map((each: Fields) =>
          renamed(each, (name) => own[name] ?? (name === number ? 'orderDetailNum' : under(name, line, 'item'))),
        ),
      }),
    }),
  };
}
