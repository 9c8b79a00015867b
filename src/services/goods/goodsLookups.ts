import { type GoodsQuery, getItemByBarCode, getItemsByCategory, getItemsByField } from '#/services/commonService/goods';
import type { GoodsRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';

type Step = (() => GoodsQuery) | GoodsQuery;

/** How a kind of document asks for goods. Later fields win over earlier ones; one set to nothing isn't sent. */
interface LookupRules<Row> {
  /** Sent with every question. */
  defaults: GoodsQuery;
  /** Wanted beside the usual fields, joined by ",". */
  extra: string;
  /** From the document being made: under what the caller asks for, … */
  scope?: Step;
  /** … and over it. */
  fixed?: Step;
  /** The same for scanned codes, where they differ. */
  scanScope?: Step;
  scanFixed?: Step;
  /** What becomes of the rows. */
  prepare?: (rows: GoodsRecord[], asked: GoodsQuery) => Row[];
  /** What becomes of a scanned code's rows before. */
  prepareScanned?: (rows: GoodsRecord[], code: string) => GoodsRecord[];
}

const resolved = (step: Step | undefined): GoodsQuery => (typeof step === 'function' ? step() : (step ?? {}));

/** The three ways in which documents look for goods: by category, by words, by a scanned code. */
export function goodsLookups<Row = GoodsRecord>(rules: LookupRules<Row>) {
  const { defaults, extra, scope, fixed, scanScope = scope, scanFixed = fixed } = rules;
  const { prepare = (rows: GoodsRecord[]) => rows as Row[], prepareScanned = (rows: GoodsRecord[]) => rows } = rules;
  const query = (page: number, limit: number, asked: GoodsQuery): GoodsQuery => ({
    ...defaults,
    ...resolved(scope),
    ...paging(page, limit),
    ...asked,
    ...resolved(fixed),
  });

  return {
    getItems: async (categoryCode: string, page: number, limit: number, asked: GoodsQuery = {}) =>
      prepare(await getItemsByCategory(categoryCode, { categoryCode, ...query(page, limit, asked) }, extra), asked),
    searchItems: async (keywords: string, page: number, limit: number, asked: GoodsQuery = {}) =>
      prepare(await getItemsByField(keywords, query(page, limit, asked), extra), asked),
    getItemByScan: async (code: string, asked: GoodsQuery = {}) => {
      const sent = { ...defaults, ...resolved(scanScope), ...asked, ...resolved(scanFixed) };
      return prepare(prepareScanned(await getItemByBarCode(code, sent, extra), code), asked);
    },
  };
}
