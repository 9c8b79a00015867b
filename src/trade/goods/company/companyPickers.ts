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
  SpecRow,
  SupplierAgreementRecord,
} from '#/trade/goods/company/companyGoods';
import type { CompanyProductRow, TaxCodeRecord, UnitGroupRecord } from '#/trade/goods/company/newGoodsInfoService';

/**
 * Screens for choosing records of the company and for editing parts of a product. Like the functions of
 * `components/picker/pickers.ts`, each returns the result of its screen, or undefined when the user cancels.
 */
const open = <Given extends unknown[]>(screen: string, params: object, callback?: 'onChange' | 'onSelect') =>
  pickFrom<Given>(`setting-center/new-goods-info/${screen}` as RouteName, params, callback);
const pick = async <Picked>(...opening: Parameters<typeof open>): Promise<Picked | undefined> =>
  (await open<[Picked]>(...opening))?.[0];

// Choices of one record

interface Present<Item> {
  value?: Item;
}
export const pickProductCategory = (params: Present<ProductCategory>) => pick<ProductCategory>('categories', params);
export const pickProductBrand = (params: Present<BrandRecord>) => pick<BrandRecord>('brands', params);
export const pickProductDepartment = (params: Present<DepartmentRecord>) =>
  pick<DepartmentRecord>('departments', params);
/** Returns an empty record when the user clears the code. The caller then clears the rates, too. */
export const pickTaxCode = (params: Present<Pick<TaxCodeRecord, 'tax_code'>> & { clearable: boolean }) =>
  pick<Pick<TaxCodeRecord, 'tax_code'> & Partial<TaxCodeRecord>>('tax-codes', params);
export const pickCentreSupplier = (params: { supplier?: CentreSupplierRecord }) =>
  pick<CentreSupplierRecord>('suppliers', params);

interface UnitChoice extends Present<string> {
  /** True for units with a fixed rate, false for those with a floating rate. */
  immutableRate: boolean;
  unitGroupName?: string;
}
interface PickedUnit {
  name: string;
  /** The number of base units in this unit. */
  rate: number;
}
export async function pickProductUnit(params: UnitChoice): Promise<PickedUnit | undefined> {
  const picked = await open<[name: string, rate: number]>('units', params);
  return picked && { name: picked[0], rate: picked[1] };
}
export const pickUnitGroup = async (params: Present<string>): Promise<UnitGroupRecord | undefined> =>
  (await open<[name: string, group: UnitGroupRecord]>('unit-groups', params))?.[1];

/** Finds a product of the company by text or scan. */
export const searchProduct = () => pick<CompanyProductRow>('search-product', {}, 'onSelect');
/** Lets the user choose a spec of a product. `combineProduct` only offers specs that combined goods can contain. */
export const pickProductSpec = (
  params: Present<Pick<ItemSpec, 'spec_num'>> & { itemNum: string; mainFlag?: boolean; combineProduct?: boolean },
) => pick<SpecRow>('combine-product-spec', params, 'onSelect');

// Choices of several records, or none

interface Many<Item> {
  value: readonly Item[];
  /** False makes the choice read-only. */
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

// Parts of a record, which are edited as copies

interface PartOf {
  item: ProductEditorValues;
  /** The record belongs to an application. */
  itemApplication?: boolean;
  /** The next free code and barcode of the category. */
  autoCode?: GeneratedCodes;
}
interface Editable {
  editable: boolean;
}
export const editOtherPrices = (params: PartOf & Editable) => pick<ProductEditorValues>('other-prices', params);
export const editOtherUnits = (params: PartOf & Editable) => pick<ProductEditorValues>('other-units', params);
export const editSpecs = (params: PartOf & Editable & { value: ItemSpec[]; isNewGoods: boolean }) =>
  pick<ItemSpec[]>('product-spec-list', params);
/** Returns the record with changed `item_bars`. */
export const editItemBars = (params: PartOf & Editable) => pick<ProductEditorValues>('select-code', params);

interface ProductCombination {
  list: CombineItem[];
  /** The total cost of the components. */
  cost?: number;
}
export async function editCombination(
  params: PartOf & Editable & { value: CombineItem[] },
): Promise<ProductCombination | undefined> {
  const picked = await open<[list: CombineItem[], cost?: number]>('combine-product-list', params);
  return picked && { list: picked[0], cost: picked[1] };
}
