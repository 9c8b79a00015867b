import { omit, pick } from '#/services/http/pick';
import type {
  CentreSupplierRecord,
  ItemSpec,
  ProductCategory,
  ProductRecord,
  ProductSettingParams,
  ProductType,
  SavedProduct,
  SpecScene,
} from '#/trade/goods/company/companyGoods';
import type { UnitRecord, WarehouseLocation } from '#/trade/goods/company/newGoodsInfoService';
import { area, finds, type Incoming, numberedPage, Refusal, takes } from '../area';
import { before } from '../clock';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { SeedGoods } from '../seed/goods';
import { pinyinInitials } from '../seed/pinyin';
import type { World } from '../world';
import { dataAddress, filesOf } from './images';

/**
 * The goods centre: the company's goods records, and their categories. It has the goods of the store operations, whose
 * data changes with a saved record.
 */

const PAGE = ['page', 'size'] as const;

const listOf = <Row>(world: World, name: string, seed: () => Row[]): Row[] =>
  keptList(world, `company goods/${name}`, seed);

// Categories, brands, departments, units and other choices for goods

export const categoriesOf = (world: World): ProductCategory[] =>
  listOf(world, 'categories', () => {
    const ids = new Map(world.categories.map(({ categoryCode }, i) => [categoryCode, i + 1]));
    return world.categories.map(({ categoryCode, categoryName, categoryParentCode, categorySequence }) => ({
      id: ids.get(categoryCode)!,
      parent_id: categoryParentCode ? ids.get(categoryParentCode) : null,
      level: categoryCode.length / 2,
      category_code: categoryCode,
      category_name: categoryName,
      pinyin: pinyinInitials(categoryName),
      sort: categorySequence,
    }));
  });

/** Stores a category for the store operations, too. */
function shareCategory(world: World, { category_code: categoryCode, category_name, parent_id }: ProductCategory): void {
  const shared = {
    categoryName: category_name,
    categoryParentCode: categoriesOf(world).find(({ id }) => id === parent_id)?.category_code,
  };
  const known = world.categories.find((category) => category.categoryCode === categoryCode);
  if (known) Object.assign(known, shared);
  else world.categories.push({ categoryCode, ...shared, categorySequence: world.categories.length + 1 });
}

export const brandsOf = (world: World) =>
  listOf(world, 'brands', () =>
    ['晨光', '福满', '洁诺', '金穗'].map((brand_name, i) => ({ id: i + 1, brand_code: String(i + 1), brand_name })),
  );

export const goodsDepartments = (world: World) =>
  listOf(world, 'departments', () =>
    world.departments.map((item_department_name, i) => ({
      id: i + 1,
      item_department_code: String(i + 1),
      item_department_name,
    })),
  );

export const UNIT_GROUPS = ['系统默认组', '重量', '包装'].map((name, i) => ({ id: i + 1, name }));

export const companyUnits = (world: World): (UnitRecord & { unit_group_name: string })[] =>
  listOf(world, 'units', () =>
    world.units.map(({ itemUnitName, itemUnitType }, i) => ({
      id: i + 1,
      unit_code: String(i + 1),
      unit_name: itemUnitName,
      unit_group_name: '系统默认组',
      convert_rate: 1,
      convert_type: itemUnitType === '固定换算' ? 'FIXED' : 'FLOATING',
    })),
  );

export const TAGS = ['新品', '热销', '当季', '进口'].map((tag_name, i) => ({ id: i + 1, tag_name }));
export const SCOPES = ['全部门店', '社区店', '校园店'].map((name, i) => ({ id: i + 1, business_scope_name: name }));
export const TEMPLATES = ['日配商品', '周配商品', '节日商品'].map((branch_item_name, i) => ({
  request_template_num: i + 1,
  branch_item_name,
}));
export const TAX_CODES = [
  { tax_code: '1010115', tax_category: '水果', in_tax: 9, out_tax: 9 },
  { tax_code: '1010112', tax_category: '蔬菜', in_tax: 0, out_tax: 0 },
  { tax_code: '1030206', tax_category: '乳制品', in_tax: 13, out_tax: 13 },
  { tax_code: '1030307', tax_category: '软饮料', in_tax: 13, out_tax: null },
].map((code, i) => ({ id: i + 1, ...code }));

const supplierOf = (world: World, num: number): CentreSupplierRecord | undefined => {
  const found = world.suppliers.find(({ supplierNum }) => supplierNum === num);
  return (
    found && {
      supplier_num: found.supplierNum,
      supplier_code: found.supplierCode,
      supplier_name: found.supplierName,
    }
  );
};

export const SETTINGS: ProductSettingParams = {
  item_code_generator_enable: true,
  item_bar_generator_enable: true,
  bar_unique_check: true,
  add_item_must_add_store_item_supplier: false,
  standard_enable: true,
  combine_item_enable: true,
  non_inventory_enable: true,
  doc_make_enable: true,
  custom_combine_enable: true,
  component_enable: true,
  property_list: [
    {
      id: 11,
      sort_num: 1,
      extended_property_name: '等级',
      extended_property_type_enum: 'PARAM',
      params: ['A级', 'B级', 'C级'],
    },
    { id: 12, sort_num: 2, extended_property_name: '上市日期', extended_property_type_enum: 'DATE' },
    { id: 13, sort_num: 3, extended_property_name: '储存条件', extended_property_type_enum: 'TEXT' },
  ],
};

export const settingsOf = (world: World): ProductSettingParams =>
  (world.kept.get('goods settings') as ProductSettingParams | undefined) ?? SETTINGS;

// Goods records

export const TYPES: Record<number, ProductType> = {
  1: 'STANDARD',
  4: 'COMBINE_ITEM',
  5: 'NONE_INVENTORY',
  6: 'DOC_MAKE',
  8: 'CUSTOM_COMBINE',
  9: 'COMPONENT',
};

/** Makes the record of goods that were only changed by the store operations. */
function recordOf(goods: SeedGoods, world: World): ProductRecord & { item_num: number } {
  const { itemNum, itemCategoryCode, itemDepartment, itemBrand, itemUnit, itemWeightFlag, supplierNum } = goods;
  const price = goods.itemRegularPrice;
  const rateOver = (base = 0) => (price ? Math.trunc(((price - base) / price) * 10_000) / 100 : 0);
  const { itemCostPrice: cost } = goods;
  const markupOf = (marked = 0) => (cost ? Math.round((marked / cost - 1) * 10_000) / 10_000 : 0);
  const prices = {
    item_grade_regular_price: price,
    item_grade_cost_price_profit_rate: rateOver(goods.itemCostPrice),
    item_grade_transfer_price_profit_rate: rateOver(goods.itemTransferPrice),
    item_grade_level2_price: goods.itemLevel2Price,
    item_grade_level3_price: goods.itemLevel3Price,
    item_grade_level4_price: goods.itemLevel4Price,
    item_grade_min_price: goods.itemMinPrice,
    item_grade_max_price: goods.itemMaxPrice,
  };
  return {
    item_num: itemNum,
    item_code: goods.itemCode,
    bar_code: goods.itemBarcode,
    item_name: goods.itemName,
    pinyin: goods.itemPinyin,
    spec: goods.itemSpec,
    made_in: '',
    item_type: TYPES[goods.itemType ?? 1] ?? 'STANDARD',
    item_method: '购销',
    item_cost_mode: goods.itemCostMode,
    item_category: categoriesOf(world).filter(({ category_code }) => category_code === itemCategoryCode),
    item_brand: brandsOf(world).filter(({ brand_name }) => brand_name === itemBrand),
    item_department: goodsDepartments(world).filter(
      ({ item_department_name }) => item_department_name === itemDepartment,
    ),
    scope_list: SCOPES.slice(0, 1),
    item_tag_relations: [],
    request_templates: TEMPLATES.slice(0, 1),
    tax_code: '1010115',
    item_in_tax: 0.09,
    item_out_tax: 0.09,
    unit_name: itemUnit,
    unit_group_name: '系统默认组',
    item_purchase_unit: goods.itemPurchaseUnit,
    item_purchase_rate: goods.itemPurchaseRate,
    item_transfer_unit: goods.itemTransferUnit,
    item_transfer_rate: goods.itemTransferRate,
    item_wholesale_unit: goods.itemWholesaleUnit,
    item_wholesale_rate: goods.itemWholesaleRate,
    item_inventory_unit: goods.itemInventoryUnit,
    item_inventory_rate: goods.itemInventoryRate,
    item_weight_flag: itemWeightFlag,
    item_cost_price: goods.itemCostPrice,
    item_transfer_price: goods.itemTransferPrice,
    item_wholesale_price: goods.itemWholesalePrice,
    item_transfer_fix_type: 1,
    item_wholesale_fix_type: 1,
    item_transfer_gross: markupOf(goods.itemTransferPrice),
    item_wholesale_gross: markupOf(goods.itemWholesalePrice),
    item_wholesale_gross2: 0.05,
    item_specs: [
      {
        spec_num: itemNum * 10,
        spec_code: goods.itemCode,
        spec_name: goods.itemName,
        spec_pinyin: goods.itemPinyin,
        spec_unit_name: itemUnit,
        convert_rate: 1,
        scene_list: ['OFFLINE'],
        main_spec_flag: true,
        weight_flag: itemWeightFlag,
        bar_code: goods.itemBarcode,
        item_grade_discounted: true,
        item_grade_point_actived: true,
        ...prices,
      },
    ],
    item_bars: [],
    item_status: goods.itemStatus,
    item_price_adj: 2,
    valid_period: goods.itemValidPeriod,
    item_store_place: goods.itemStorePlace,
    no_stock_no_request: goods.noStockNoRequest,
    store_item_supplier_dto: {
      supplier_num: supplierNum,
      management_style_type: '购销',
      store_item_supplier_default: true,
      gross_rate: 0.075,
      supplier_read_dto: supplierOf(world, supplierNum),
    },
    sale_commission_dto: { commission_type: '按销售额百分比提成', commission_money: 0.05 },
    pos_item_area_dto: { pos_item_area_length: 30, pos_item_area_width: 20, pos_item_area_high: 12 },
    material_library_relations: (goods.posImageDTOS ?? []).map(({ posImageId, posImageUrl }) => ({
      // The relation has a number of its own.
      id: posImageId + 500_000,
      material_library: { id: posImageId, url: posImageUrl },
    })),
    extended_property_relation_list: [],
  };
}

const saved = (world: World, item_num: number) =>
  world.kept.get(`company goods/${item_num}`) as (ProductRecord & { item_num: number }) | undefined;

const seedOf = (world: World, itemNum: unknown): SeedGoods => {
  const found = world.offered().find((goods) => goods.itemNum === Number(itemNum));
  if (!found) throw new Refusal('商品不存在');
  return found;
};
export const companyProduct = (world: World, itemNum: unknown) => {
  const goods = seedOf(world, itemNum);
  return saved(world, goods.itemNum) ?? recordOf(goods, world);
};
const products = (world: World) =>
  world.offered().map((goods) => saved(world, goods.itemNum) ?? recordOf(goods, world));

const specsOf = ({ item_specs = [] }: ProductRecord): ItemSpec[] => item_specs;

const ROW = [
  ...(['item_num', 'item_code', 'item_name', 'item_type', 'item_cost_price'] as const),
  ...(['unit_name', 'spec', 'bar_code', 'item_specs'] as const),
];
/** A product in lists, which have less than its record. */
const rowOf = (product: ProductRecord) => ({
  ...pick(product, ROW),
  material_url: product.material_library_relations?.[0]?.material_library.url,
});

/** The specs of a product to choose from. */
const specRows = (product: ProductRecord) =>
  specsOf(product).map((spec) =>
    pick(spec, ['spec_num', 'spec_name', 'spec_code', 'convert_rate', 'scene_list', 'weight_flag']),
  );

/** An uploaded picture without a product. */
interface Material {
  id: number;
  url: string;
}
const materialsOf = (world: World) => listOf<Material>(world, 'materials', () => []);

const named = (product: ProductRecord) => pick(product, ['item_num', 'item_name', 'item_code', 'bar_code']);

/** Refuses data that another product has, and names that product. */
function checkRepeats(body: SavedProduct, world: World): void {
  const others = products(world).filter(({ item_num }) => item_num !== body.item_num);
  const clashing = others.filter(
    ({ item_code, item_name }) => (item_code && item_code === body.item_code) || item_name === body.item_name,
  );
  if (clashing.length) throw new Refusal('商品名称/代码重复', 10027, 200, clashing.map(named));
  const codes = new Set(body.item_spec_list.map(({ spec_code }) => spec_code).filter(Boolean));
  const holders = others.filter((other) => specsOf(other).some(({ spec_code }) => codes.has(spec_code)));
  if (holders.length) throw new Refusal('规格名称/代码重复', 10030, 200, holders.map(named));
  const repeated = body.item_spec_list.filter(({ spec_code, spec_name }, i, all) =>
    all.some((other, j) => i !== j && ((spec_code && other.spec_code === spec_code) || other.spec_name === spec_name)),
  );
  const specs = repeated.map((spec) => pick(spec, ['spec_num', 'spec_name', 'spec_code', 'spec_pinyin']));
  if (specs.length) throw new Refusal('规格名称/代码重复', 10026, 200, specs);
}

/** Fields that a record only has when it is saved. */
const ONLY_SENT = [
  ...(['item_spec_list', 'material_list', 'item_tag_relation_list', 'branch_num', 'company_user_id'] as const),
  ...(['category_id', 'brand_id', 'department_id', 'business_scope_list', 'request_template_nums'] as const),
];

/** Returns a sent record as it is read: with the chosen records in place of their ids. */
export function recordIn(body: SavedProduct, world: World, before?: ProductRecord): ProductRecord {
  const pictures = [
    ...materialsOf(world),
    ...(before?.material_library_relations ?? []).map(({ material_library }) => material_library as Material),
    ...world.goods.flatMap(({ posImageDTOS = [] }) =>
      posImageDTOS.map(({ posImageId, posImageUrl }) => ({ id: posImageId, url: posImageUrl })),
    ),
  ];
  const relation = body.store_item_supplier_dto;
  const tags = body.item_tag_relation_list.map(({ tag_id }) => tag_id);
  return {
    ...omit(body, ONLY_SENT),
    item_category: categoriesOf(world).filter(({ id }) => id === body.category_id),
    item_brand: brandsOf(world).filter(({ id }) => id === body.brand_id),
    item_department: goodsDepartments(world).filter(({ id }) => id === body.department_id),
    scope_list: SCOPES.filter(({ id }) => body.business_scope_list.includes(id)),
    request_templates: TEMPLATES.filter(({ request_template_num: num }) => body.request_template_nums.includes(num)),
    item_tag_relations: TAGS.filter(({ id }) => tags.includes(id)).map((item_tag) => ({ item_tag })),
    item_specs: body.item_spec_list.map((spec) => ({ ...spec, spec_num: spec.spec_num ?? 1_000_000 + world.issue() })),
    material_library_relations: body.material_list.flatMap(({ material_id }) =>
      pictures
        .filter(({ id }) => id === material_id)
        .slice(0, 1)
        .map((picture) => ({ id: picture.id + 500_000, material_library: picture })),
    ),
    extended_property_relation_list: body.extended_property_relation_list.map((property) => ({
      id: property.id,
      item_extended_property: property,
      property_value: property.property_value,
    })),
    store_item_supplier_dto: relation
      ? { ...relation, supplier_read_dto: supplierOf(world, relation.supplier_num!) }
      : before?.store_item_supplier_dto,
  };
}

/** Stores a record, and updates the goods of the store operations. */
export function keepProduct(body: SavedProduct, world: World): ProductRecord {
  if (!body.item_name) throw new Refusal('商品名称不能为空');
  checkRepeats(body, world);
  const item_num = body.item_num || Math.max(...world.goods.map(({ itemNum }) => itemNum)) + 1;
  const before = body.item_num ? companyProduct(world, item_num) : undefined;
  const record = { ...recordIn(body, world, before), item_num };
  const main = body.item_spec_list.find(({ main_spec_flag }) => main_spec_flag);
  const barcodes = [body.bar_code, ...(body.item_bars ?? []).map(({ item_bar_code }) => item_bar_code)].filter(Boolean);
  world.kept.set(`company goods/${item_num}`, record);

  const shown = {
    itemNum: item_num,
    itemCode: body.item_code ?? '',
    itemName: body.item_name,
    itemPinyin: body.pinyin ?? '',
    itemSpec: body.spec ?? '',
    itemBarcode: body.bar_code ?? '',
    itemBarcodes: barcodes.join(','),
    itemBars: barcodes.map((itemBarCode) => ({ itemBarCode })),
    itemUnit: body.unit_name ?? '',
    itemPurchaseUnit: body.item_purchase_unit,
    itemPurchaseRate: body.item_purchase_rate,
    itemTransferUnit: body.item_transfer_unit,
    itemTransferRate: body.item_transfer_rate,
    itemWholesaleUnit: body.item_wholesale_unit,
    itemWholesaleRate: body.item_wholesale_rate,
    itemInventoryUnit: body.item_inventory_unit,
    itemInventoryRate: body.item_inventory_rate,
    itemType: Number(Object.keys(TYPES).find((code) => TYPES[Number(code)] === body.item_type) ?? 1),
    itemCategoryCode: record.item_category?.[0]?.category_code ?? '',
    itemCategory: record.item_category?.[0]?.category_name ?? '',
    itemDepartment: record.item_department?.[0]?.item_department_name ?? '',
    itemCostPrice: body.item_cost_price,
    itemPurchasePrice: body.item_cost_price,
    storeItemSupplierCost: record.store_item_supplier_dto?.store_item_supplier_cost,
    itemTransferPrice: body.item_transfer_price,
    itemBranchTransferPrice: body.item_transfer_price,
    itemWholesalePrice: body.item_wholesale_price,
    itemRegularPrice: main?.item_grade_regular_price,
    itemBranchSalePrice: main?.item_grade_regular_price,
    posImageDTOS: record.material_library_relations?.map(({ material_library: { id, url } }) => ({
      posImageId: id!,
      posImageUrl: url,
    })),
    itemDelTag: false,
    itemLastEditTime: world.time(),
  };
  const known = world.goods.find(({ itemNum }) => itemNum === item_num);
  if (known) Object.assign(known, shown);
  else world.goods.push({ itemStatus: 0, ...shown } as SeedGoods);
  return record;
}

/** A save sends all values of the editor, beside the record made of them. */
export const PRODUCT = [
  ...['item_num', 'item_code', 'bar_code', 'item_name', 'pinyin', 'spec', 'made_in', 'item_type', 'item_method'],
  ...['item_cost_mode', 'item_category', 'item_brand', 'item_department', 'scope_list', 'item_tag_relations'],
  ...['request_templates', 'tax_code', 'item_in_tax', 'item_out_tax', 'unit_name', 'unit_group_name'],
  ...['purchase', 'transfer', 'wholesale', 'inventory', 'assist'].flatMap((unit) => [
    `item_${unit}_unit`,
    `item_${unit}_rate`,
  ]),
  ...['item_weight_flag', 'item_cost_price', 'item_transfer_price', 'item_wholesale_price'],
  ...['item_level2_wholesale', 'item_level3_wholesale', 'item_level4_wholesale', 'item_min_price', 'item_max_price'],
  ...['item_transfer_fix_type', 'item_wholesale_fix_type', 'item_transfer_gross', 'item_wholesale_gross'],
  ...['item_transfer_fixed_gross', 'item_wholesale_fixed_gross'],
  ...['item_wholesale_gross2', 'item_wholesale_gross3', 'item_wholesale_gross4'],
  ...['item_bars', 'combine_item_list', 'item_stock_cease_flag', 'item_status', 'item_sale_no_store'],
  ...['item_need_product_date', 'item_price_adj', 'valid_period', 'item_remind_period', 'item_wholesale_flag'],
  ...['item_price_tag_flag', 'item_print_label_flag', 'item_manufacture_flag', 'item_purchase_scope'],
  ...['item_store_place', 'no_stock_no_request', 'request_not_over_center_stock', 'pos_item_area_dto'],
  ...['item_spec_list', 'store_item_supplier_dto', 'sale_commission_dto', 'extended_property_relation_list'],
  ...['branch_num', 'company_user_id', 'brand_id', 'category_id', 'department_id', 'business_scope_list'],
  ...['request_template_nums', 'item_tag_relation_list', 'material_list'],
] as const;

const keyword = ({ query, body }: Incoming): string => String({ ...query, ...body }.keyword ?? '');

const next = (codes: (string | undefined)[]): number =>
  Math.max(0, ...codes.map(Number).filter((code) => Number.isFinite(code)));

/** The agreements with each supplier, and how many days ago each step was taken. */
const AGREEMENTS: { type: string; days: Record<string, number> }[] = [
  { type: '购销', days: { 制单时间: 20, 审核时间: 18, 签订时间: 16 } },
  { type: '代销', days: { 制单时间: 6, 审核时间: 5, 签订时间: 5 } },
  { type: '联营', days: { 制单时间: 2, 审核时间: 1, 签订时间: 0 } },
];
const YEAR = 365;
/** Filters by the day of a step, or by the year for which an agreement holds after it was signed. */
function isOfPeriod({ days }: (typeof AGREEMENTS)[number], { date_type, date_start, date_end }: Fields, world: World) {
  const signed = days.签订时间!;
  const [first, last] = date_type === '有效时间' ? [signed, signed - YEAR] : [days[date_type], days[date_type]];
  return before(world.clock(), first!, '') <= date_end && before(world.clock(), last!, '23:59:59') >= date_start;
}

const CATEGORY = [
  ...['id', 'parent_id', 'level', 'category_code', 'category_name', 'pinyin', 'sort', 'enable_exceed_amount'],
  ...['enable_exceed_price', 'front_sale_unshow', 'request_over_center_inventory_qty'],
  ...['client_over_center_inventory_qty', 'pos_sale_no_show_by_parent'],
];
const LOCATION = ['item', 'item_num', 'item_spec', 'spec_num', 'branch_id', 'branch_dto', 'store_location'] as const;

export const companyGoods = area({
  prefix: '/vireon-base/quorix.base.business.',
  payload: 'result',
  calls: {
    'GET item.read': takes(['item_num'], ({ query }, world) => companyProduct(world, query.item_num)),
    'POST item.page': takes(
      [...PAGE, 'keyword', 'branch_id', 'category_range_codes', 'item_departments', 'center_branch_flag'],
      ({ body }, world) => ({
        content: numberedPage(
          products(world).filter(
            ({ item_name, item_code, bar_code, pinyin, item_department }) =>
              finds(body.keyword, [item_name, item_code, bar_code, pinyin]) &&
              (!body.item_departments?.length ||
                item_department?.some(({ item_department_name: name }) => body.item_departments.includes(name))),
          ),
          body,
        ).map(rowOf),
      }),
    ),
    'POST item.spec.scene.find': takes(['spec_scene_enum_list', 'keyword'], ({ body }, world) => {
      const scenes: SpecScene[] | undefined = body.spec_scene_enum_list;
      return products(world)
        .filter((product) =>
          specsOf(product).some(({ scene_list = [], spec_name, spec_code }) =>
            scenes ? scene_list.some((scene) => scenes.includes(scene)) : finds(body.keyword, [spec_name, spec_code]),
          ),
        )
        .map(({ item_num }) => item_num);
    }),
    'POST item.create': takes(PRODUCT, ({ body }, world) => void keepProduct(body as SavedProduct, world)),
    'POST item.update': takes(PRODUCT, ({ body }, world) => {
      seedOf(world, body.item_num);
      keepProduct(body as SavedProduct, world);
    }),
    'POST item.template.save': takes(
      PRODUCT,
      ({ body }, world) =>
        void world.kept.set(`goods template/${body.company_user_id}`, recordIn(body as SavedProduct, world)),
    ),
    'GET item.template.read': takes(['company_user_id'], ({ query }, world) =>
      world.kept.get(`goods template/${query.company_user_id}`),
    ),
    'GET item.param.read': (_, world) => settingsOf(world),
    'POST item.code.generate': takes(['current_category_code', 'current_category_id'], ({ body }, world) => {
      const code = `${body.current_category_code}${String(world.goods.length + 1).padStart(4, '0')}`;
      return { item_code: code, item_bar: `2${code.padEnd(7, '0')}` };
    }),

    'POST barcode.property.read': takes(['bar_code'], ({ body }) =>
      body.bar_code === '6901234567892'
        ? { goods_name: '晨光鲜牛奶', spec: '950ml', manu_address: '内蒙古', trademark: '晨光', price: '18.8' }
        : null,
    ),
    'POST brand.read.or.create': takes(['brand_name'], ({ body }, world) => {
      const brands = brandsOf(world);
      const known = brands.find(({ brand_name }) => brand_name === body.brand_name);
      if (known) return known;
      const made = { id: 1000 + world.issue(), brand_code: String(brands.length + 1), brand_name: body.brand_name };
      brands.push(made);
      return made;
    }),
    'POST item.barcode.exist': takes(['bar_code', 'item_num'], ({ body }, world) =>
      products(world)
        .filter(({ bar_code, item_num }) => item_num !== body.item_num && bar_code === body.bar_code)
        .map(({ item_name }) => item_name),
    ),
    'POST item.barcode.repeat': takes(['bar_codes', 'item_num'], ({ body }, world) => {
      const taken = products(world)
        .filter(({ item_num }) => item_num !== body.item_num)
        .flatMap(({ bar_code, item_bars = [] }) => [bar_code, ...item_bars.map(({ item_bar_code }) => item_bar_code)]);
      return (body.bar_codes as string[]).filter((code) => code && taken.includes(code));
    }),

    'POST category.find': takes(['keyword'], (incoming, world) =>
      categoriesOf(world).filter(({ category_name, category_code, pinyin }) =>
        finds(keyword(incoming), [category_name, category_code, pinyin]),
      ),
    ),
    // Codes of subcategories continue the code of their parent.
    'GET category.code.max': (_, world) => {
      const codes = categoriesOf(world).flatMap(({ parent_id, category_code }) => (parent_id ? [] : [category_code]));
      return String(next(codes)).padStart(2, '0');
    },
    'POST category.create': takes(CATEGORY, ({ body }, world) => {
      const categories = categoriesOf(world);
      if (categories.some(({ category_code }) => category_code === body.category_code))
        throw new Refusal('类别代码已存在');
      categories.push({ ...(body as ProductCategory), id: 1000 + world.issue() });
      shareCategory(world, categories.at(-1)!);
    }),
    'POST category.update': takes(CATEGORY, ({ body }, world) => {
      const known = categoriesOf(world).find(({ id }) => id === body.id);
      if (!known) throw new Refusal('类别不存在');
      Object.assign(known, body);
      shareCategory(world, known);
    }),
    'POST category.delete': takes(['id'], ({ body }, world) => {
      const categories = categoriesOf(world);
      if (categories.some(({ parent_id }) => parent_id === body.id)) throw new Refusal('请先删除下级类别');
      const at = categories.findIndex(({ id }) => id === body.id);
      if (at < 0) throw new Refusal('类别不存在');
      const { category_code } = categories[at]!;
      if (world.goods.some(({ itemCategoryCode }) => itemCategoryCode === category_code))
        throw new Refusal('该类别下还有商品，不能删除');
      categories.splice(at, 1);
      world.categories = world.categories.filter(({ categoryCode }) => categoryCode !== category_code);
    }),

    'POST brand.find': takes(['keyword'], (incoming, world) =>
      brandsOf(world).filter(({ brand_name, brand_code }) => finds(keyword(incoming), [brand_name, brand_code])),
    ),
    'GET brand.code.max': (_, world) => next(brandsOf(world).map(({ brand_code }) => brand_code)),
    'POST brand.create': takes(['brand_code', 'brand_name', 'brand_pinyin'], ({ body }, world) => {
      const brands = brandsOf(world);
      if (brands.some(({ brand_name }) => brand_name === body.brand_name)) throw new Refusal('品牌已存在');
      brands.push({ id: 1000 + world.issue(), brand_code: body.brand_code, brand_name: body.brand_name });
    }),
    'POST department.find': takes(['keyword', 'enable_flag'], (incoming, world) =>
      goodsDepartments(world).filter(({ item_department_name }) => finds(keyword(incoming), [item_department_name])),
    ),
    'GET department.code.max': (_, world) =>
      next(goodsDepartments(world).map(({ item_department_code }) => item_department_code)),
    'POST department.create': takes(
      ['item_department_code', 'item_department_name', 'enabled_flag'],
      ({ body }, world) => {
        const departments = goodsDepartments(world);
        const { item_department_code, item_department_name } = body;
        if (departments.some((other) => other.item_department_name === item_department_name))
          throw new Refusal('部门已存在');
        departments.push({ id: 1000 + world.issue(), item_department_code, item_department_name });
      },
    ),
    'POST unit.group.find': takes(['key_word'], ({ body }) =>
      UNIT_GROUPS.filter(({ name }) => finds(body.key_word, [name])),
    ),
    'POST unit.find': takes(['key_word', 'unit_group_name'], ({ body }, world) =>
      companyUnits(world)
        .filter(
          ({ unit_name, unit_code, unit_group_name }) =>
            finds(body.key_word, [unit_name, unit_code]) &&
            (!body.unit_group_name || unit_group_name === body.unit_group_name),
        )
        .map(({ unit_group_name: _, ...unit }) => unit),
    ),
    'GET unit.code.max': takes(['unit_group_id'], (_, world) =>
      next(companyUnits(world).map(({ unit_code }) => unit_code)),
    ),
    'POST unit.create': takes(
      ['unit_group_name', 'unit_group_id', 'unit_code', 'unit_name', 'convert_type', 'default_flag', 'convert_rate'],
      ({ body }, world) => {
        const units = companyUnits(world);
        if (units.some(({ unit_name }) => unit_name === body.unit_name)) throw new Refusal('单位已存在');
        const { unit_code, unit_name, convert_type, convert_rate, unit_group_name } = body;
        units.push({ id: 1000 + world.issue(), unit_code, unit_name, convert_type, convert_rate, unit_group_name });
      },
    ),
    'POST pinyin.read': takes(['text'], ({ body }) => pinyinInitials(body.text)),

    'POST supplier.page': takes([...PAGE, 'keyword', 'branch_num', 'supplier_actived=true'], ({ body }, world) =>
      numberedPage(
        world.suppliers.filter(({ supplierName }) => finds(body.keyword, [supplierName])),
        body,
      ).map(({ supplierNum }) => supplierOf(world, supplierNum)),
    ),
    'GET supplier.read': takes(['supplier_num'], ({ query }, world) => supplierOf(world, Number(query.supplier_num))),
    'POST supplier.agreement.find': takes(
      [
        ...['offset', 'limit', 'date_start', 'date_end', 'supplier_num'],
        ...['supplier_nums', 'date_type', 'supplier_agreement_type'],
      ] as const,
      ({ body }, world) =>
        AGREEMENTS.flatMap((agreement, i) =>
          [undefined, agreement.type].includes(body.supplier_agreement_type) && isOfPeriod(agreement, body, world)
            ? { supplier_agreement_no: `HT${body.supplier_num ?? ''}${i + 1}`, agreement_name: `${agreement.type}合同` }
            : [],
        ),
    ),
    'POST tax.code.page': takes([...PAGE, 'keyword'], ({ body }) => ({
      content: numberedPage(
        TAX_CODES.filter(({ tax_code, tax_category }) => finds(body.keyword, [tax_code, tax_category])),
        body,
      ),
    })),
    'POST item.tag.page': takes(PAGE, () => TAGS),
    'POST business.scope.page': takes([...PAGE, 'center_branch_flag', 'branch_id'], () => SCOPES),
    'POST request.template.find': () => TEMPLATES,

    'POST item.spec.find': takes(['item_num', 'main_flag'], ({ body }, world) =>
      body.item_num ? specRows(companyProduct(world, body.item_num)) : [],
    ),
    'POST item.spec.component.find': takes(['item_num', 'main_flag=true'], ({ body }, world) =>
      body.item_num
        ? specRows(companyProduct(world, body.item_num)).filter(({ scene_list = [] }) => scene_list.includes('OFFLINE'))
        : [],
    ),

    'POST whs.material.upload': takes(['images', 'widths', 'heights'], async ({ body }, world) => {
      const urls = await Promise.all(filesOf(body.images).map(dataAddress));
      const added = urls.map((url) => ({ id: 100_000 + world.issue(), url }));
      materialsOf(world).push(...added);
      return added.map(({ id }) => id);
    }),

    'POST store.location.page': takes([...PAGE, 'keyword', 'store_location'], ({ body }, world) => ({
      content: numberedPage(
        locationsOf(world)
          // Deleted goods have no location any more.
          .filter(({ item_num }) => world.offered().some(({ itemNum }) => itemNum === item_num))
          .filter(({ item_num, store_location }) => {
            const { item_name, item_code, pinyin, bar_code } = companyProduct(world, item_num);
            return (
              finds(body.keyword, [item_name, item_code, pinyin, bar_code]) &&
              finds(body.store_location, [store_location])
            );
          }),
        body,
      ).map(({ item_spec, ...location }) => ({
        ...location,
        item: pick(companyProduct(world, location.item_num), ['item_name', 'item_code', 'pinyin']),
        item_spec: pick(item_spec, ['spec_name', 'spec_code']),
      })),
    })),
    'POST store.location.create': takes([...LOCATION, 'old_location'], ({ body }, world) => {
      const { old_location: _, ...location } = body;
      const locations = locationsOf(world);
      if (locations.some((other) => isSame(other, location))) throw new Refusal('该门店已存在该商品规格的库位');
      locations.unshift(location);
    }),
    'POST store.location.update': takes([...LOCATION, 'old_location'], ({ body }, world) => {
      const { old_location, ...location } = body;
      const known = locationsOf(world).find((other) => isSame(other, old_location));
      if (!known) throw new Refusal('库位不存在');
      Object.assign(known, location);
    }),
    'POST store.location.delete': takes(LOCATION, ({ body }, world) => {
      const locations = locationsOf(world);
      for (const gone of body as unknown as WarehouseLocation[]) {
        const at = locations.findIndex((other) => isSame(other, gone));
        if (at < 0) throw new Refusal('库位不存在');
        locations.splice(at, 1);
      }
    }),
  },
});

/** The locations of the first goods in the centre. */
const locationsOf = (world: World): WarehouseLocation[] =>
  listOf(world, 'locations', () => {
    const {
      branchUserCenterId = 0,
      branchNum,
      branchName,
      branchCode,
    } = world.branches.find(({ branchRdc }) => branchRdc)!;
    const branch_dto = { id: branchUserCenterId, system_id: branchNum, name: branchName, code: branchCode };
    return products(world)
      .slice(0, 3)
      .map(({ item_num, item_name, item_code, pinyin, item_specs, item_store_place = '' }) => ({
        item: { item_name, item_code, pinyin },
        item_num,
        item_spec: item_specs![0]!,
        spec_num: item_specs![0]!.spec_num!,
        branch_id: branchUserCenterId,
        branch_dto,
        store_location: item_store_place,
      }));
  });

type Place = Pick<WarehouseLocation, 'item_num' | 'spec_num' | 'branch_id'>;
const isSame = (one: Place, other: Partial<Place>): boolean =>
  one.item_num === other.item_num && one.spec_num === other.spec_num && one.branch_id === other.branch_id;
