import { pickFrom } from '#/components/picker/pickFrom';
import type { RouteName } from '#/services/navigation/routes';
import type {
  BrandRecord,
  BusinessScopeRecord,
  CentreSupplierRecord,
  CombineItem,
  DepartmentRecord,
  GeneratedCodes,
  GoodsTagRecord,
  ItemSpec,
  ProductCategory,
  ProductEditorValues,
  RequestTemplateRecord,
  SupplierAgreementRecord,
} from '#/trade/goods/company/companyGoods';
import type { CompanyProductRow, TaxCodeRecord, UnitGroupRecord } from '#/trade/goods/company/newGoodsInfoService';

/**
 * What company goods are filed under, and the parts of a record that have screens of their own. Like the functions of
 * `components/picker/pickers.ts`, each returns what its screen hands over, or undefined when the user leaves it.
 */
const open = <Given extends unknown[]>(screen: string, params: object, callback?: 'onChange' | 'onSelect') =>
  pickFrom<Given>(`setting-center/new-goods-info/${screen}` as RouteName, params, callback);
const pick = async <Picked>(...opening: Parameters<typeof open>): Promise<Picked | undefined> =>
  (await open<[Picked]>(...opening))?.[0];

// One by a tap

interface Present<Item> {
  value?: Item;
}
export const pickProductCategory = (params: Present<ProductCategory>) => pick<ProductCategory>('categories', params);
export const pickProductBrand = (params: Present<BrandRecord>) => pick<BrandRecord>('brands', params);
export const pickProductDepartment = (params: Present<DepartmentRecord>) =>
  pick<DepartmentRecord>('departments', params);
/** Without a code the user has cleared it, which takes the rates away as well. */
export const pickTaxCode = (params: Present<Pick<TaxCodeRecord, 'tax_code'>> & { clearable: boolean }) =>
  pick<Pick<TaxCodeRecord, 'tax_code'> & Partial<TaxCodeRecord>>('tax-codes', params);
export const pickCentreSupplier = (params: { supplier?: CentreSupplierRecord }) =>
  pick<CentreSupplierRecord>('suppliers', params);

interface UnitChoice extends Present<string> {
  /** Units of fixed rate, else those of floating rate. */
  immutableRate: boolean;
  unitGroupName?: string;
}
interface PickedUnit {
  name: string;
  /** Base units in one. */
  rate: number;
}
export async function pickProductUnit(params: UnitChoice): Promise<PickedUnit | undefined> {
  const picked = await open<[name: string, rate: number]>('units', params);
  return picked && { name: picked[0], rate: picked[1] };
}
export const pickUnitGroup = async (params: Present<string>): Promise<UnitGroupRecord | undefined> =>
  (await open<[name: string, group: UnitGroupRecord]>('unit-groups', params))?.[1];

/** A product of the company, found by words or by a scan. */
export const searchProduct = () => pick<CompanyProductRow>('search-product', {}, 'onSelect');
/** A spec of a product; `combineProduct` offers those that combined goods may hold. */
export const pickProductSpec = (
  params: Present<ItemSpec> & { itemNum: string; mainFlag?: boolean; combineProduct?: boolean },
) => pick<ItemSpec>('combine-product-spec', params, 'onSelect');

// Several, or none

interface Many<Item> {
  value: readonly Item[];
  /** False only shows the choice. */
  editable?: boolean;
}
export const pickBusinessScopes = (
  params: Many<BusinessScopeRecord> & { center_branch_flag: boolean; branch_id?: number },
) => pick<BusinessScopeRecord[]>('business-scopes', params);
export const pickProductTags = (params: Many<GoodsTagRecord>) => pick<GoodsTagRecord[]>('product-tags', params);
export const pickRequestOrderTemplates = (params: Many<RequestTemplateRecord>) =>
  pick<RequestTemplateRecord[]>('request-order-templates', params);
export const pickCentreAgreement = async ({
  supplier_num,
  value,
}: Present<SupplierAgreementRecord> & { supplier_num: number }): Promise<SupplierAgreementRecord | undefined> => {
  const params = { multiple: false, supplier_num, supplier_nums: [supplier_num], value: value ? [value] : [] };
  return (await pick<SupplierAgreementRecord[]>('supplier-agreements', params))?.[0];
};

// Parts of a record, edited as copies

interface PartOf {
  item: ProductEditorValues;
  /** The record is applied for. */
  itemApplication?: boolean;
  /** What the goods centre would call the next product of the category. */
  autoCode?: GeneratedCodes;
}
interface Editable {
  editable: boolean;
}
export const editOtherPrices = (params: PartOf) => pick<ProductEditorValues>('other-prices', params);
export const editOtherUnits = (params: PartOf) => pick<ProductEditorValues>('other-units', params);
export const editSpecs = (params: PartOf & Editable & { value: ItemSpec[]; isNewGoods: boolean }) =>
  pick<ItemSpec[]>('product-spec-list', params);
/** The record with other `item_bars`. */
export const editItemBars = (params: PartOf & Editable) => pick<ProductEditorValues>('select-code', params);

interface ProductCombination {
  list: CombineItem[];
  /** What the components cost together. */
  cost?: number;
}
export async function editCombination(
  params: PartOf & Editable & { value: CombineItem[] },
): Promise<ProductCombination | undefined> {
  const picked = await open<[list: CombineItem[], cost?: number]>('combine-product-list', params);
  return picked && { list: picked[0], cost: picked[1] };
}
