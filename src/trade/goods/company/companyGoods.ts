import type { GalleryImage } from '#/services/documents/images';
import type { GoodsCommissionType } from '#/services/goods/goodsInfo';

/**
 * Product records of the goods centre. Their keys are in snake_case, percentages are fractions, and choices are lists
 * of records. Editors use `ProductEditorValues`; `editorValues.ts` converts between the two.
 */

/** Codes of `item_type`. */
export type ProductType = 'STANDARD' | 'COMBINE_ITEM' | 'NONE_INVENTORY' | 'DOC_MAKE' | 'CUSTOM_COMBINE' | 'COMPONENT';

/** Places where a spec is sold: at the tills, in the online mall, to wholesale clients. */
export type SpecScene = 'OFFLINE' | 'ONLINE' | 'WHOLESALE';

export type CommissionType = GoodsCommissionType | '按实际销售金额百分比提成';

/** 1 is a percentage of the cost price, 2 an amount above it. */
export type MarkupKind = 1 | 2;

/** The sale prices of a spec, each per unit of the spec. */
export interface SpecPrices {
  item_grade_regular_price?: number;
  item_grade_level2_price?: number;
  item_grade_level3_price?: number;
  item_grade_level4_price?: number;
}

/** A unit of sale. The main spec repeats the code, name, unit and barcode of the goods. */
export interface ItemSpec extends SpecPrices {
  /** Absent before the first save. */
  spec_num?: number;
  spec_code?: string;
  spec_name?: string;
  spec_pinyin?: string;
  spec_unit_name?: string;
  /** The number of base units in one unit of the spec. */
  convert_rate?: number;
  scene_list?: SpecScene[];
  main_spec_flag?: boolean;
  weight_flag?: boolean;
  bar_code?: string;
  barcode_scale_label_num?: number;
  online_spec_name?: string;
  /** Limits of the sale prices at the tills; 0 means no limit. */
  item_grade_min_price?: number;
  item_grade_max_price?: number;
  /** Profit rates of the standard price. They are in percent in the goods centre, too. */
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

/** A spec to choose from, without its prices. */
export type SpecRow = Pick<
  ItemSpec,
  'spec_num' | 'spec_name' | 'spec_code' | 'convert_rate' | 'scene_list' | 'weight_flag'
>;

export interface ProductCategory {
  id: number;
  /** Absent or null for top categories. */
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
}

/** An additional barcode of the goods. */
export interface ItemBar {
  item_bar_code: string;
  item_bar_unit?: string;
  item_bar_rate: number;
}

/** A component of combined goods. `item` and `item_spec` are lists of one record at most. */
export interface CombineItem {
  combined_item_num: number;
  combined_item_spec_num?: number;
  quantity: number;
  unfixed_weight_flag?: boolean;
  item_cost_price?: number;
  item_name?: string;
  item?: (Pick<ProductRecord, 'item_num' | 'item_name'> & Partial<ProductRecord>)[];
  item_spec?: SpecRow[];
}

/** The terms between the shops and the supplier of the goods. */
export interface SupplierRelation {
  supplier_num?: number;
  supplier_code?: string;
  supplier_name?: string;
  supplier_agreement_no?: string;
  management_style_type?: string;
  /** Marks the main supplier of the goods. */
  store_item_supplier_default?: boolean;
  gross_rate?: number;
  special_gross_rate?: number;
  minimum_order_quantity?: number;
  store_item_supplier_cost?: number;
  /** The record of the supplier. The goods centre doesn't always send it. */
  supplier_read_dto?: CentreSupplierRecord;
}

export interface SaleCommission {
  commission_type?: CommissionType;
  /** An amount, or a rate for commissions in percent. */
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

/** An additional attribute that the company has defined for its goods. */
export interface ExtendedProperty {
  id: number;
  sort_num: number;
  extended_property_name: string;
  extended_property_type_enum?: 'TEXT' | 'DATE' | 'PARAM';
  required_flag?: boolean;
  /** The options of the attribute. */
  params?: string[];
  /** Only present in saved records. */
  property_value?: string;
  extended_property_id?: number;
}

type Unit = 'purchase' | 'transfer' | 'wholesale' | 'inventory' | 'assist';
type UnitFields = { [Name in `item_${Unit}_unit`]?: string } & { [Name in `item_${Unit}_rate`]?: number };

/** Fields that records and editors share. */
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
  /** These three are lists of one record at most. */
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
  /** Keeps the markup and recalculates the price when the cost price changes. */
  item_transfer_fixed_gross?: boolean;
  item_wholesale_fixed_gross?: boolean;

  item_bars?: ItemBar[];
  combine_item_list?: CombineItem[];

  item_stock_cease_flag?: boolean;
  /** 0 for active goods; other numbers are dormant. */
  item_status?: number;
  item_sale_no_store?: boolean;
  item_need_product_date?: boolean;
  /** Price changes at the shops: 1 no, 2 yes, 3 only by head office. */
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

/** Markups and taxes, as fractions in the record and in percent in the editor. */
interface Rates {
  item_transfer_gross?: number;
  item_wholesale_gross?: number;
  item_wholesale_gross2?: number;
  item_wholesale_gross3?: number;
  item_wholesale_gross4?: number;
  /** Absent if the tax is unknown, which differs from 0. */
  item_in_tax?: number;
  item_out_tax?: number;
}

export interface ProductRecord extends ProductFields, Rates {
  item_specs?: ItemSpec[];
  /** The specs of new goods and copies, before their editor opens. Records that were read have `item_specs`. */
  item_spec_list?: ItemSpec[];
  store_item_supplier_dto?: SupplierRelation;
  sale_commission_dto?: SaleCommission;
  /** Older records store their volume here. */
  pos_item_area?: ProductVolume;
  request_not_over_center_stock?: boolean;
  material_library_relations?: { id: number; material_library: { id?: number; url: string } }[];
  extended_property_relation_list?: {
    id: number;
    item_extended_property: Pick<ExtendedProperty, 'sort_num'> & Partial<ExtendedProperty>;
    property_value?: string;
  }[];
}

/** The values of an editor, its sections and their screens. Rates are in percent. */
export interface ProductEditorValues extends ProductFields, Rates {
  item_spec_list: ItemSpec[];
  supplier?: CentreSupplierRecord;
  supplier_agreement?: SupplierAgreementRecord;
  store_item_supplier_dto?: SupplierRelation;
  sale_commission_dto?: SaleCommission;
  images: GalleryImage[];
  /** The values of additional attributes by their `sort_num`. Days are "YYYY-MM-DD". */
  properties: Record<number, string | undefined>;
}

/** The company's settings for its goods records. */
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

/** The next free code and barcode of a category. */
export interface GeneratedCodes {
  item_code?: string;
  item_bar?: string;
}

/** Fields that a save adds to the record. */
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

/** A record for saving, with rates as fractions. */
export type SavedProduct = Omit<ProductEditorValues, 'images' | 'properties' | 'supplier' | 'supplier_agreement'> &
  SavedFields;
