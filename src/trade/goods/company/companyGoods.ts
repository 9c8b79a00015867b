import type { GalleryImage } from '#/services/documents/images';
import type { GoodsCommissionType } from '#/services/goods/goodsInfo';

/**
 * A product record as the goods centre keeps it: keys in snake_case, percentages as fractions, and what was picked as
 * lists of records. Editors work on `ProductEditorValues`; `editorValues.ts` leads from one to the other and back.
 */

/** Codes of `item_type`. */
export type ProductType = 'STANDARD' | 'COMBINE_ITEM' | 'NONE_INVENTORY' | 'DOC_MAKE' | 'CUSTOM_COMBINE' | 'COMPONENT';

/** Where a spec is sold: at the tills, in the online mall, to wholesale clients. */
export type SpecScene = 'OFFLINE' | 'ONLINE' | 'WHOLESALE';

export type CommissionType = GoodsCommissionType | '按实际销售金额百分比提成';

/** 1 is a rate of the cost price, 2 an amount above it. */
export type MarkupKind = 1 | 2;

/** The sale prices of a spec, each per unit of the spec. */
export interface SpecPrices {
  item_grade_regular_price?: number;
  item_grade_level2_price?: number;
  item_grade_level3_price?: number;
  item_grade_level4_price?: number;
}

/** What goods are sold as. The main spec repeats code, name, unit and barcode of the goods. */
export interface ItemSpec extends SpecPrices {
  /** Absent until the spec is saved. */
  spec_num?: number;
  spec_code?: string;
  spec_name?: string;
  spec_pinyin?: string;
  spec_unit_name?: string;
  /** Base units in one unit of the spec. */
  convert_rate?: number;
  scene_list?: SpecScene[];
  main_spec_flag?: boolean;
  weight_flag?: boolean;
  bar_code?: string;
  barcode_scale_label_num?: number;
  online_spec_name?: string;
  /** Bounds of the sale prices at the tills; 0 is none. */
  item_grade_min_price?: number;
  item_grade_max_price?: number;
  /** Gross-profit rates of the standard price in percent, here and in the goods centre. */
  item_grade_cost_price_profit_rate?: number;
  item_grade_transfer_price_profit_rate?: number;
  item_grade_regular_price_profit_rate?: number;
  item_grade_change_price_flag?: boolean;
  item_grade_discounted?: boolean;
  item_grade_point_actived?: boolean;
  item_grade_package_actived?: boolean;
  item_grade_sale_cease_flag?: boolean;
  spec_wholesale_price?: number;
  spec_upper_limit?: number;
  spec_regular_price?: number;
  spec_multiple?: number;
  spec_offset_qty?: number;
  wholesale_enable?: boolean;
  wholesale_sale_enable?: boolean;
}

export interface ProductCategory {
  id: number;
  /** Absent or null at the top. */
  parent_id?: number | null;
  level?: number;
  category_code: string;
  category_name: string;
  pinyin?: string;
  sort?: number;
  enable_exceed_amount?: boolean;
  enable_exceed_price?: boolean;
  front_sale_unshow?: boolean;
  request_over_center_inventory_qty?: boolean;
  client_over_center_inventory_qty?: boolean;
  pos_sale_no_show_by_parent?: boolean;
}

export interface BrandRecord {
  id: number;
  brand_code: string;
  brand_name: string;
}

export interface DepartmentRecord {
  id: number;
  item_department_code: string;
  item_department_name: string;
}

export interface BusinessScopeRecord {
  id: number;
  business_scope_name: string;
}

export interface GoodsTagRecord {
  id: number;
  tag_name: string;
}

export interface RequestTemplateRecord {
  request_template_num: number;
  branch_item_name: string;
}

export interface CentreSupplierRecord {
  supplier_num: number;
  supplier_code?: string;
  supplier_name?: string;
}

export interface SupplierAgreementRecord {
  supplier_agreement_no: string;
  agreement_name?: string;
  /** The business mode of the contract. */
  agreement_detail_type?: string;
}

/** A further barcode of the goods. */
export interface ItemBar {
  item_bar_code: string;
  item_bar_unit?: string;
  item_bar_rate: number;
}

/** A component of combined goods. `item` and `item_spec` hold one record at most. */
export interface CombineItem {
  combined_item_num: number;
  combined_item_spec_num?: number;
  quantity: number;
  unfixed_weight_flag?: boolean;
  item_cost_price?: number;
  item_name?: string;
  item?: (Pick<ProductRecord, 'item_num' | 'item_name'> & Partial<ProductRecord>)[];
  item_spec?: ItemSpec[];
}

/** How the shops deal with the supplier of the goods. */
export interface SupplierRelation {
  supplier_num?: number;
  supplier_code?: string;
  supplier_name?: string;
  supplier_agreement_no?: string;
  management_style_type?: string;
  /** The main supplier of the goods. */
  store_item_supplier_default?: boolean;
  gross_rate?: number;
  special_gross_rate?: number;
  minimum_order_quantity?: number;
  store_item_supplier_cost?: number;
  /** The record of the supplier, where the goods centre sends it. */
  supplier_read_dto?: CentreSupplierRecord;
}

export interface SaleCommission {
  commission_type?: CommissionType;
  /** An amount, or with the percentage kinds a rate. */
  commission_money?: number;
  commission_base?: number;
  commission_without_promotion?: boolean;
}

export interface ProductVolume {
  pos_item_area_length?: number;
  pos_item_area_width?: number;
  pos_item_area_high?: number;
  pos_item_area_size?: number;
  pos_item_area_tare?: number;
  pos_item_area_weight?: number;
}

/** An attribute that the company has added to its goods. */
export interface ExtendedProperty {
  id: number;
  sort_num: number;
  extended_property_name: string;
  extended_property_type_enum?: 'TEXT' | 'DATE' | 'PARAM';
  required_flag?: boolean;
  /** The texts to choose from. */
  params?: string[];
  /** Only in a saved record. */
  property_value?: string;
  extended_property_id?: number;
}

type Unit = 'purchase' | 'transfer' | 'wholesale' | 'inventory' | 'assist';
type UnitFields = { [Name in `item_${Unit}_unit`]?: string } & { [Name in `item_${Unit}_rate`]?: number };

/** What records and editors hold in the same form. */
interface ProductFields extends UnitFields {
  /** 0 or absent for new goods. */
  item_num?: number;
  item_code?: string;
  bar_code?: string;
  item_name?: string;
  pinyin?: string;
  spec?: string;
  made_in?: string;
  item_type?: ProductType;
  item_method?: string;
  item_cost_mode?: string;
  /** These three hold one record at most. */
  item_category?: ProductCategory[];
  item_brand?: BrandRecord[];
  item_department?: DepartmentRecord[];
  scope_list?: BusinessScopeRecord[];
  item_tag_relations?: { item_tag: GoodsTagRecord }[];
  request_templates?: RequestTemplateRecord[];
  tax_code?: string;
  unit_name?: string;
  unit_group_name?: string;
  item_weight_flag?: boolean;

  item_cost_price?: number;
  item_transfer_price?: number;
  item_wholesale_price?: number;
  item_level2_wholesale?: number;
  item_level3_wholesale?: number;
  item_level4_wholesale?: number;
  item_min_price?: number;
  item_max_price?: number;
  item_transfer_fix_type?: MarkupKind;
  item_wholesale_fix_type?: MarkupKind;
  /** The markup stays as it is, and the price follows the cost price. */
  item_transfer_fixed_gross?: boolean;
  item_wholesale_fixed_gross?: boolean;

  item_bars?: ItemBar[];
  combine_item_list?: CombineItem[];

  item_stock_cease_flag?: boolean;
  /** Any number but 0 is dormant. */
  item_status?: number;
  item_sale_no_store?: boolean;
  item_need_product_date?: boolean;
  /** 1 no, 2 yes, 3 only by head office. */
  item_price_adj?: number;
  valid_period?: number;
  item_remind_period?: number;
  item_wholesale_flag?: boolean;
  item_price_tag_flag?: boolean;
  item_print_label_flag?: boolean;
  item_manufacture_flag?: boolean;
  item_purchase_scope?: string;
  item_store_place?: string;
  no_stock_no_request?: boolean;
  pos_item_area_dto?: ProductVolume;
}

/** Markups and taxes: fractions in the record, percent in the editor. */
interface Rates {
  item_transfer_gross?: number;
  item_wholesale_gross?: number;
  item_wholesale_gross2?: number;
  item_wholesale_gross3?: number;
  item_wholesale_gross4?: number;
  /** Absent when nothing is said about the tax, which isn't 0. */
  item_in_tax?: number;
  item_out_tax?: number;
}

export interface ProductRecord extends ProductFields, Rates {
  item_specs?: ItemSpec[];
  item_spec_list?: ItemSpec[];
  store_item_supplier_dto?: SupplierRelation;
  sale_commission_dto?: SaleCommission;
  /** Older records hold their volume here. */
  pos_item_area?: ProductVolume;
  request_not_over_center_stock?: boolean;
  material_library_relations?: { id: number; material_library: { id?: number; url: string } }[];
  extended_property_relation_list?: {
    id: number;
    item_extended_property: Pick<ExtendedProperty, 'sort_num'> & Partial<ExtendedProperty>;
    property_value?: string;
  }[];
}

/** What an editor, its sections and their screens work on. Rates are in percent. */
export interface ProductEditorValues extends ProductFields, Rates {
  item_spec_list: ItemSpec[];
  supplier?: CentreSupplierRecord;
  supplier_agreement?: SupplierAgreementRecord;
  store_item_supplier_dto?: SupplierRelation;
  sale_commission_dto?: SaleCommission;
  images: GalleryImage[];
  /** The values of the extended properties by their `sort_num`; a day is "YYYY-MM-DD". */
  properties: Record<number, string | undefined>;
}

/** What the company has settled about its goods records. */
export interface ProductSettingParams {
  item_code_generator_enable?: boolean;
  item_bar_generator_enable?: boolean;
  bar_unique_check?: boolean;
  add_item_must_add_store_item_supplier?: boolean;
  standard_enable?: boolean;
  combine_item_enable?: boolean;
  non_inventory_enable?: boolean;
  doc_make_enable?: boolean;
  custom_combine_enable?: boolean;
  component_enable?: boolean;
  property_list?: ExtendedProperty[];
}

/** Code and barcode that the goods centre would give to the next product of a category. */
export interface GeneratedCodes {
  item_code?: string;
  item_bar?: string;
}

/** What a save adds to the record. */
interface SavedFields {
  branch_num: number;
  company_user_id: string;
  brand_id?: number;
  category_id?: number;
  department_id?: number;
  business_scope_list: number[];
  request_template_nums: number[];
  item_tag_relation_list: { tag_id: number }[];
  material_list: { item_num?: number; material_id: number }[];
  extended_property_relation_list: ExtendedProperty[];
}

/** A record as it is saved: fractions again. */
export type SavedProduct = Omit<ProductEditorValues, 'images' | 'properties' | 'supplier' | 'supplier_agreement'> &
  SavedFields;
