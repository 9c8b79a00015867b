import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type {
  ItemSpec,
  ProductCategory,
  ProductRecord,
  ProductSettingParams,
} from '#/trade/goods/company/companyGoods';
import {
  getCategoryList,
  getNewProductTemplate,
  getProductBaseParameters,
  getProductDetail,
} from '#/trade/goods/company/newGoodsInfoService';
import { isSoldIn, plainSpec } from '#/trade/goods/company/specPrices';

/** The parameters for the details and the editor of a record. */
export interface OpenedProduct {
  item: ProductRecord;
  settingParams: ProductSettingParams;
  /** The first category is the default for new goods. */
  productCategories?: ProductCategory[];
}

export async function readRecord(itemNum: number): Promise<ProductRecord> {
  const item = await getProductDetail(String(itemNum));
  if (!item) throw new Error($t({ defaultMessage: '未查询到相关商品' }));
  return item;
}

/** Reads a record for its details or editor. Throws if the product was deleted. */
export async function readProduct(itemNum: number): Promise<OpenedProduct> {
  const [item, settingParams] = await Promise.all([readRecord(itemNum), getProductBaseParameters()]);
  return { item, settingParams: settingParams ?? {} };
}

const mainSpec = (): ItemSpec => ({
  ...plainSpec(),
  main_spec_flag: true,
  scene_list: ['OFFLINE'],
  spec_name: '',
  spec_code: '',
  spec_pinyin: '',
  bar_code: '',
});

/** Returns the default values of a new product. */
export const plainProduct = (): ProductRecord => ({
  item_name: '',
  pinyin: '',
  item_code: '',
  bar_code: '',
  spec: '',
  made_in: '',
  unit_name: '',
  unit_group_name: '系统默认组',
  item_purchase_scope: '',
  item_cost_mode: '加权平均法',
  item_method: '购销',
  item_type: 'STANDARD',
  item_status: 0,
  item_cost_price: 0,
  item_transfer_price: 0,
  item_wholesale_price: 0,
  item_level2_wholesale: 0,
  item_level3_wholesale: 0,
  item_level4_wholesale: 0,
  item_min_price: 0,
  item_max_price: 0,
  valid_period: 0,
  item_weight_flag: false,
  item_price_tag_flag: false,
  item_print_label_flag: false,
  item_stock_cease_flag: false,
  item_manufacture_flag: false,
  item_sale_no_store: true,
  item_price_adj: 2,
  item_bars: [],
  request_templates: [],
  item_transfer_fix_type: 1,
  item_wholesale_fix_type: 1,
  item_transfer_fixed_gross: false,
  item_wholesale_fixed_gross: false,
  item_transfer_gross: 0,
  item_wholesale_gross: 0,
  item_spec_list: [mainSpec()],
});

const isSaid = (value: unknown): boolean => value !== undefined && value !== null && value !== '';

/**
 * Returns new goods based on the user's template. Name, codes and further specs aren't copied. From the main spec only
 * the settings for tills and its scenes are copied.
 */
export function fromTemplate(template?: ProductRecord | null): ProductRecord {
  const plain = plainProduct();
  if (!template) return plain;
  const { item_specs, item_spec_list = item_specs, item_num: _, ...said } = template;
  const model = item_spec_list?.find(({ main_spec_flag }) => main_spec_flag);
  const { item_name, pinyin, bar_code, item_code, unit_group_name } = plain;
  const main: ItemSpec = {
    ...mainSpec(),
    spec_unit_name: said.unit_name,
    weight_flag: !!said.item_weight_flag,
    ...(model && {
      item_grade_change_price_flag: !!model.item_grade_change_price_flag,
      item_grade_discounted: !!model.item_grade_discounted,
      item_grade_point_actived: !!model.item_grade_point_actived,
      item_grade_package_actived: !!model.item_grade_package_actived,
    }),
    ...(model?.scene_list?.length && { scene_list: model.scene_list }),
  };
  return {
    ...plain,
    ...Object.fromEntries(Object.entries(said).filter(([, value]) => isSaid(value))),
    item_name,
    pinyin,
    bar_code,
    item_code,
    unit_group_name,
    item_bars: [],
    item_spec_list: [main],
  };
}

/** Returns new goods for the editor, based on the user's template, in the shown category. */
export async function newProduct(categoryCode?: string): Promise<OpenedProduct> {
  const [settingParams, template, productCategories] = await Promise.all([
    getProductBaseParameters(),
    getNewProductTemplate(String(getSession().unionUser.id)),
    getCategoryList({ keyword: '' }),
  ]);
  const shown = productCategories.find(({ category_code }) => category_code === categoryCode);
  return {
    item: { ...fromTemplate(template), ...(shown && { item_category: [shown] }) },
    settingParams: settingParams ?? {},
    productCategories,
  };
}

/**
 * Returns the record without numbers. Code and barcode are still those of the original. Further barcodes and those of
 * other specs are left out, as no check would find that two products share them.
 */
export function withoutNumbers({ item_num: _, item_specs = [], ...record }: ProductRecord) {
  const asNew = ({ spec_num: __, ...spec }: ItemSpec): ItemSpec =>
    spec.main_spec_flag ? spec : { ...spec, bar_code: '' };
  return { ...record, item_bars: [], item_spec_list: item_specs.map(asNew) };
}

/** Returns new goods based on these. A spec for wholesale clients is added if there was none. */
export function copyOfProduct(original: ProductRecord): ProductRecord {
  const { item_spec_list: specs, ...record } = withoutNumbers(original);
  const { item_assist_unit, item_wholesale_unit } = record;
  const wholesale: ItemSpec = {
    ...plainSpec(),
    scene_list: ['WHOLESALE'],
    convert_rate: (item_assist_unit ? record.item_assist_rate : record.item_wholesale_rate) || 1,
    spec_name: item_assist_unit || item_wholesale_unit || '',
    spec_unit_name: item_assist_unit || item_wholesale_unit,
    spec_code: '',
    bar_code: '',
  };
  const isOffered = specs.some((spec) => isSoldIn(spec, 'WHOLESALE'));
  return { ...record, item_num: 0, item_spec_list: isOffered ? specs : [...specs, wholesale] };
}
