import { afterLook, isListed, once } from '#/documents/takeOnce';
import { filesOf, type GalleryImage } from '#/services/documents/images';
import { backOffice } from '#/services/http/calls';
import { fileForm } from '#/services/http/fileForm';
import {
  ARCHIVE,
  baseRight,
  DELETE_CATEGORIES,
  DELETE_LOCATIONS,
  EDIT_BRANDS,
  EDIT_CATEGORIES,
  EDIT_DEPARTMENTS,
  EDIT_LOCATIONS,
  EDIT_UNITS,
} from '#/trade/goods/company/baseRights';
import type {
  BrandRecord,
  BusinessScopeRecord,
  CentreSupplierRecord,
  DepartmentRecord,
  GeneratedCodes,
  GoodsTagRecord,
  ItemSpec,
  ProductCategory,
  ProductRecord,
  ProductSettingParams,
  RequestTemplateRecord,
  SavedProduct,
  SpecRow,
  SpecScene,
  SupplierAgreementRecord,
} from '#/trade/goods/company/companyGoods';

/**
 * Calls to the goods centre, which holds the goods records of the whole company. Keys are in snake_case, as on the
 * wire.
 */

const base = backOffice('/vireon-base/quorix.base.business.', 'result');

/** Pages begin with 1. */
interface NumberedPage {
  page: number;
  size: number;
}
/** A page with further data beside its rows. */
interface Page<Row> {
  content?: Row[];
}
interface Keyword {
  keyword: string;
}

// Goods records

/** The number of the goods is sent as text. */
export const getProductDetail = base.get<ProductRecord, string>('item.read', {
  write: (item_num) => ({ item_num }),
});

/** A product in a list. */
export interface CompanyProductRow extends Pick<ProductRecord, 'item_code' | 'item_type' | 'item_cost_price'> {
  item_num: number;
  item_name: string;
  unit_name?: string;
  spec?: string;
  bar_code?: string;
  material_url?: string;
  item_specs?: ItemSpec[];
}
interface ProductQuery extends NumberedPage, Keyword {
  /** The id of the branch in the user centre. */
  branch_id?: number;
  category_range_codes: string[];
  item_departments: string[];
  center_branch_flag: boolean;
}
export const getProductList = base.postList<CompanyProductRow, ProductQuery>('item.page');

/** Returns the numbers of goods that have a spec for these scenes, or one that matches the keyword. */
export const getProductNumsBySpecScene = base.postList<
  number,
  { spec_scene_enum_list: SpecScene[] } | { keyword: string }
>('item.spec.scene.find');

/** Codes of a refused save. `result` of the reply lists the conflicting records. */
export const SPECS_REPEATED = 10026;
export const GOODS_REPEATED = 10027;
export const SPECS_TAKEN = 10030;

export const createProduct = base.post<unknown, SavedProduct>('item.create', { right: baseRight(`${ARCHIVE}新增`) });
/** The right to create products is enough, as a product whose first save had no reply is changed by its creator. */
export const updateProduct = base.post<unknown, SavedProduct>('item.update', {
  right: baseRight(`${ARCHIVE}编辑`, `${ARCHIVE}新增`),
});
/** Saves the record as the template for the user's new goods. */
export const saveNewProductTemplate = base.post<unknown, SavedProduct>('item.template.save', {
  right: baseRight(`${ARCHIVE}新增`),
});

/** The id of the company's user is sent as text. */
export const getNewProductTemplate = base.get<ProductRecord | undefined, string>('item.template.read', {
  write: (company_user_id) => ({ company_user_id }),
});

export const getProductBaseParameters = base.get<ProductSettingParams>('item.param.read');

export const fetchProductCodes = base.post<
  GeneratedCodes,
  { current_category_code: string; current_category_id: number }
>('item.code.generate');

// Barcodes

/** The national register's data for a barcode. */
export interface BarcodeProperty {
  goods_name?: string;
  spec?: string;
  manu_address?: string;
  trademark?: string;
  price?: string | number;
}
export const getProductPropertyByBarCode = base.post<BarcodeProperty | undefined, string>('barcode.property.read', {
  write: (bar_code) => ({ bar_code }),
});
/** Returns the brand with the name, and creates it if it doesn't exist. */
export const getBrandOrCreateByName = base.post<BrandRecord, string>('brand.read.or.create', {
  write: (brand_name) => ({ brand_name }),
});
/** Returns the names of goods with this barcode. */
export const checkIfProductBarCodeExist = base.postList<string, { bar_code: string; item_num?: number }>(
  'item.barcode.exist',
);
/** Returns the barcodes that other goods use. */
export const checkBarCodesIsRepeated = base.postList<string, { bar_codes: string[]; item_num?: number }>(
  'item.barcode.repeat',
);

// Categories

export const getCategoryList = base.postList<ProductCategory, Keyword>('category.find');
/** Before the first record the largest code is 0. */
const fromZero = { read: (largest?: number | string) => largest ?? 0 };
/** Returns a text if codes have leading zeros. */
export const getCategoryMaxCode = base.get<number | string>('category.code.max', fromZero);
export type CategoryForm = Omit<ProductCategory, 'id'> & { id?: number };
export const createCategory = afterLook({
  name: 'category',
  call: base.post<unknown, CategoryForm>('category.create', { right: baseRight(EDIT_CATEGORIES) }),
  look: isListed(({ category_name: keyword }) => getCategoryList({ keyword }), 'category_code', 'category_name'),
});
export const updateCategory = base.post<unknown, CategoryForm>('category.update', {
  right: baseRight(EDIT_CATEGORIES),
});
export const deleteCategoryById = once(
  base.post<unknown, { id: number }>('category.delete', { right: baseRight(DELETE_CATEGORIES) }),
);

// Brands, departments, units

export const getProductBrandAllList = base.postList<BrandRecord, Keyword>('brand.find');
export const getBrandMaxCode = base.get<number | string>('brand.code.max', fromZero);
export const brandAdd = afterLook({
  name: 'brand',
  call: base.post<unknown, { brand_code: string; brand_name: string; brand_pinyin: string }>('brand.create', {
    right: baseRight(EDIT_BRANDS),
  }),
  look: isListed(({ brand_name: keyword }) => getProductBrandAllList({ keyword }), 'brand_code', 'brand_name'),
});

export const getProductDepartmentTotalList = base.postList<DepartmentRecord, Keyword & { enable_flag: true }>(
  'department.find',
);
export const getProductDepartmentMaxCode = base.get<number | string>('department.code.max', fromZero);
export const createProductDepartment = afterLook({
  name: 'department',
  call: base.post<unknown, { item_department_code: string; item_department_name: string; enabled_flag: boolean }>(
    'department.create',
    { right: baseRight(EDIT_DEPARTMENTS) },
  ),
  look: isListed(
    ({ item_department_name: keyword }) => getProductDepartmentTotalList({ keyword, enable_flag: true }),
    'item_department_code',
    'item_department_name',
  ),
});

export interface UnitGroupRecord {
  id: number;
  name: string;
}
export type ConvertType = 'FIXED' | 'FLOATING';
export interface UnitRecord {
  id: number;
  unit_code: string;
  unit_name: string;
  convert_rate: number;
  convert_type: ConvertType;
}
export const getUnitGroupList = base.postList<UnitGroupRecord, { key_word: string }>('unit.group.find');
export const getAllUnitList = base.postList<UnitRecord, { key_word: string; unit_group_name?: string }>('unit.find');
/** The id of the unit group is sent as text. */
export const unitMaxCodeFetch = base.get<number | string, string>('unit.code.max', {
  ...fromZero,
  write: (unit_group_id) => ({ unit_group_id }),
});
export interface UnitForm extends Omit<UnitRecord, 'id'> {
  unit_group_name: string;
  unit_group_id: string;
  default_flag: boolean;
}
export const unitAdd = afterLook({
  name: 'unit',
  call: base.post<unknown, UnitForm>('unit.create', { right: baseRight(EDIT_UNITS) }),
  // Each group has its own codes.
  look: isListed(
    ({ unit_name: key_word, unit_group_name }) => getAllUnitList({ key_word, unit_group_name }),
    'unit_code',
    'unit_name',
  ),
});

/** Returns the short code (速记码) of a Chinese text. */
export const cn2py = base.post<string, string>('pinyin.read', { write: (text) => ({ text }) });

// Suppliers, tax codes, tags, scopes, templates

export const getSupplierList = base.postList<
  CentreSupplierRecord,
  NumberedPage & Keyword & { branch_num: number; supplier_actived: true }
>('supplier.page');
export const readSupplier = base.get<CentreSupplierRecord | undefined, number>('supplier.read', {
  write: (supplier_num) => ({ supplier_num }),
});

export interface CentreAgreementQuery {
  offset: 0;
  limit: 1000;
  /** From "YYYY-MM-DD 00:00:00" to "YYYY-MM-DD 23:59:59". */
  date_start: string;
  date_end: string;
  supplier_num?: number;
  supplier_nums?: number[];
  date_type: '制单时间' | '审核时间' | '签订时间' | '有效时间';
  supplier_agreement_type?: '购销' | '联营' | '代销';
}
export const getSupplierAgreementList = base.postList<SupplierAgreementRecord, CentreAgreementQuery>(
  'supplier.agreement.find',
);

export interface TaxCodeRecord {
  id: number;
  tax_code: string;
  tax_category: string;
  /** In percent. */
  in_tax?: number;
  out_tax?: number;
}
export const getTaxCodeList = base.post<Page<TaxCodeRecord>, NumberedPage & Keyword>('tax.code.page');

export const getGoodsTagList = base.postList<GoodsTagRecord, NumberedPage>('item.tag.page');
export const getProductBusinessScopeList = base.postList<
  BusinessScopeRecord,
  NumberedPage & { center_branch_flag?: boolean; branch_id?: number }
>('business.scope.page');
export const getVioRequestTemplateList = base.postList<RequestTemplateRecord>('request.template.find');

// Specs

interface SpecQuery {
  /** The number as text, or an empty text without a product. */
  item_num: string;
  main_flag?: boolean;
}
export const getSpecByItemNum = base.postList<SpecRow, SpecQuery>('item.spec.find');
/** Returns the specs that combined goods can contain. */
export const getCombineProductSpecList = base.postList<SpecRow, SpecQuery>('item.spec.component.find');

// Pictures

const sendMaterial = base.postList<number, FormData>('whs.material.upload', {
  headers: { Accept: 'application/json' },
});

/** Stores pictures of the device and returns their ids. */
export async function getMaterialInfoByUploadImage(images: readonly GalleryImage[]): Promise<number[]> {
  const { widths, heights, posFile } = filesOf(images);
  const sizes = posFile.length ? { widths: widths.join(), heights: heights.join() } : {};
  return sendMaterial(await fileForm(sizes, 'images', posFile));
}

// Storage locations

/** The storage location of a spec in a branch. */
export interface WarehouseLocation {
  item: Pick<ProductRecord, 'item_name' | 'item_code' | 'pinyin'>;
  item_num: number;
  item_spec: Pick<ItemSpec, 'spec_name' | 'spec_code'>;
  spec_num: number;
  branch_id: number;
  branch_dto: { id: number; system_id: number; name: string; code?: string };
  store_location: string;
}
/** `old_location` holds the location before the change, or an empty record for a new one. */
type WarehouseLocationForm = WarehouseLocation & { old_location?: Partial<WarehouseLocation> };
export const getWarehouseLocationInfoList = base.post<
  Page<WarehouseLocation>,
  NumberedPage & Keyword & { store_location?: string }
>('store.location.page');
const asLocated = { right: baseRight(EDIT_LOCATIONS) };
const create = base.post<unknown, WarehouseLocationForm>('store.location.create', asLocated);
export const updateWarehouseLocationInfo = once(
  base.post<unknown, WarehouseLocationForm>('store.location.update', asLocated),
);
/** Creates a location, or assigns an existing one to other goods. */
export const placeGoods = afterLook({
  name: 'location',
  call: (form: WarehouseLocationForm) => (form.old_location?.item_num ? updateWarehouseLocationInfo : create)(form),
  look: isListed(
    async ({ item, store_location }) =>
      (await getWarehouseLocationInfoList({ page: 1, size: 1000, keyword: item.item_name ?? '', store_location }))
        .content ?? [],
    'item_num',
    'spec_num',
    'branch_id',
    'store_location',
  ),
});
export const deleteWarehouseLocationInfo = once(
  base.post<unknown, WarehouseLocation[]>('store.location.delete', { right: baseRight(DELETE_LOCATIONS) }),
);
