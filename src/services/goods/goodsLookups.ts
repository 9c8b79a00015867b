import { type GoodsQuery, getItemByBarCode, getItemsByCategory, getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';

/** What a product costs at a branch, as fields to ask for. */
export const BRANCH_SALE_PRICES = [
  'itemBranchSalePrice',
  'itemBranchSalePrice2',
  'itemBranchSalePrice3',
  'itemBranchSalePrice4',
] as const;

/** Fields of a query, which may depend on what the caller asks for. */
type Step = ((asked: GoodsQuery) => GoodsQuery) | GoodsQuery;

type Lookup = (text: string, query: GoodsQuery, extra: string) => Promise<GoodsRecord[]>;

/** The calls of the back office that find goods. */
interface Calls {
  byCategory: Lookup;
  byText: Lookup;
  byBarcode: Lookup;
}
const usualLookupCalls: Calls = {
  byCategory: getItemsByCategory,
  byText: getItemsByField,
  byBarcode: getItemByBarCode,
};

/** How a kind of document asks for goods. Later fields win over earlier ones; one set to nothing isn't sent. */
export interface LookupRules<Row> {
  calls?: Partial<Calls>;
  /** Sent with every question. */
  defaults: GoodsQuery;
  /** Wanted beside the usual fields, joined by ",". */
  extra: string;
  /** What the document and its user ask for. The caller's own question wins over it. */
  scope?: Step;
  /** What the document and its user ask for, whatever the caller asks. */
  fixed?: Step;
  /** Replace `scope` and `fixed` for scanned codes, where they differ. */
  scanScope?: Step;
  scanFixed?: Step;
  /** What becomes of the rows. */
  prepare?: (rows: GoodsRecord[], asked: GoodsQuery) => Row[];
  /** What becomes of a scanned code's rows before. */
  prepareScanned?: (rows: GoodsRecord[], code: string) => GoodsRecord[];
}

const resolved = (step: Step | undefined, asked: GoodsQuery): GoodsQuery =>
  typeof step === 'function' ? step(asked) : (step ?? {});

/** The three ways in which documents look for goods: by category, by words, by a scanned code. */
export function goodsLookups<Row = GoodsRecord>(rules: LookupRules<Row>) {
  const { defaults, extra, scope, fixed, scanScope = scope, scanFixed = fixed } = rules;
  const { prepare = (rows: GoodsRecord[]) => rows as Row[], prepareScanned = (rows: GoodsRecord[]) => rows } = rules;
  const { byCategory, byText, byBarcode } = { ...usualLookupCalls, ...rules.calls };
  const fields = (more: string | undefined) => (more ? `${extra},${more}` : extra);
  const query = (page: number, limit: number, asked: GoodsQuery): GoodsQuery => ({
    ...defaults,
    ...resolved(scope, asked),
    ...asked,
    ...paging(page, limit),
    ...resolved(fixed, asked),
  });

  return {
    getItems: async (categoryCode: string, page: number, limit: number, asked: GoodsQuery = {}) =>
      prepare(await byCategory(categoryCode, { categoryCode, ...query(page, limit, asked) }, extra), asked),
    /** `more` names fields that only this question needs, joined by ",". */
    searchItems: async (keywords: string, page: number, limit: number, asked: GoodsQuery = {}, more?: string) =>
      prepare(await byText(keywords, query(page, limit, asked), fields(more)), asked),
    getItemByScan: async (code: string, asked: GoodsQuery = {}, more?: string) => {
      const sent = { ...defaults, ...resolved(scanScope, asked), ...asked, ...resolved(scanFixed, asked) };
      return prepare(prepareScanned(await byBarcode(code, sent, fields(more)), code), asked);
    },
  };
}
