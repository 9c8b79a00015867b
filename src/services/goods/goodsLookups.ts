import { type GoodsQuery, getItemByBarCode, getItemsByCategory, getItemsByField } from '#/services/goods/goodsService';
import type { GoodsRecord } from '#/services/goods/records';
import { paging } from '#/services/http/paging';

/** The fields with the prices of a product at a branch. */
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

/**
 * The rules by which a kind of document looks for goods. Later fields win over earlier ones; an undefined field isn't
 * sent.
 */
export interface LookupRules<Row> {
  calls?: Partial<Calls>;
  /** Sent with every request. */
  defaults: GoodsQuery;
  /** Further fields besides the usual ones, joined by ",". */
  extra: string;
  /** The query of the document and its user. The caller's query wins over it. */
  scope?: Step;
  /** The query of the document and its user, which wins over the caller's. */
  fixed?: Step;
  /** Replace `scope` and `fixed` for scanned codes, where they differ. */
  scanScope?: Step;
  scanFixed?: Step;
  /** Converts the rows for the document. */
  prepare?: (rows: GoodsRecord[], asked: GoodsQuery) => Row[];
  /** Filters or changes the rows of a scanned code before `prepare`. */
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
    /** `more` names further fields for this request, joined by ",". */
    searchItems: async (keywords: string, page: number, limit: number, asked: GoodsQuery = {}, more?: string) =>
      prepare(await byText(keywords, query(page, limit, asked), fields(more)), asked),
    getItemByScan: async (code: string, asked: GoodsQuery = {}, more?: string) => {
      const sent = { ...defaults, ...resolved(scanScope, asked), ...asked, ...resolved(scanFixed, asked) };
      return prepare(prepareScanned(await byBarcode(code, sent, fields(more)), code), asked);
    },
  };
}
