import { pick } from '#/services/http/pick';
import { mentions } from '#/services/text/mentions';
import { area, type Incoming, PAGE, page, Refusal, takes } from '../area';
import { pricedAt } from '../branchPrices';
import type { Fields } from '../documents';
import { askedFigures, placesOf, stockAt } from '../goodsFigures';
import { GOODS_QUERY } from '../goodsQuery';
import { popularity } from '../seed/bills';
import { isSupplied } from '../seed/documents';
import { ean13, type SeedGoods } from '../seed/goods';
import { isCheaperForClients, transferPolicies, transferPromotions } from '../seed/tradeFields';
import type { World } from '../world';

/**
 * Goods, their categories and what else belongs to them. Under /vireon-center/v2/basic/:
 *
 *     item/findShort/queryField, barCodeV2, itemFlag      goods by text, barcode, template
 *     item/findShort/itemCategoryCode/CODES/FIELDS        goods of categories
 *     item/findGrade/itemNum/N/branchNum/N                grades of a product
 *     item/branchSalePrice/itemNum/N, item/findLotPrice   prices
 *     itemType, itemCategory/findAll, itemCategory/save   categories with categoryParentCode
 *     itemCategory/find                                   categories with parentCategoryCode
 *     subPosItemType                                      the codes below a category
 *     itemFlag/find, itemFlag/read/N                      templates
 *     itemUnit, itemDepartment, itemBrand, managementTemplate, standardGoods
 */

/** Which goods bear a label, by its number: "当季" and "促销". */
const LABELS: Record<string, (item: SeedGoods) => boolean> = {
  1: ({ itemCategoryCode }) => /^0[12]/.test(itemCategoryCode),
  2: isCheaperForClients,
};
/** Whether a product bears one of the labels, whose numbers are joined by ",". */
export const isLabelled = (item: SeedGoods, nums: string): boolean =>
  nums.split(',').some((num) => LABELS[num]?.(item));

/** The price that clients see in a list. */
const boxPrice = ({ itemWholesalePrice = 0, itemWholesaleRate = 1 }: Fields): number =>
  itemWholesalePrice * itemWholesaleRate;

/** The states by which goods can be filtered. */
export const STATES: Record<string, (item: Fields) => boolean> = {
  停售: ({ itemSaleCeaseFlag }) => !!itemSaleCeaseFlag,
  停购: ({ itemStockCeaseFlag }) => !!itemStockCeaseFlag,
  淘汰: ({ itemEliminativeFlag }) => !!itemEliminativeFlag,
  休眠: ({ itemStatus }) => itemStatus === 1,
  新品: ({ newItem }) => newItem,
  正常: (item) => !['停售', '停购', '休眠'].some((state) => STATES[state]!(item)),
};

/** The state in which a trade doesn't offer goods any more. */
const STOPPED: Record<string, string> = { 销售: '停售', 采购: '停购' };

/** Filters of a lookup: compares a product with the sent value. */
const FILTERS: Record<string, (item: SeedGoods, wanted: string) => boolean> = {
  querySupplierNum: (item, supplierNum) => isSupplied(item, { supplierNum }),
  itemNumString: ({ itemNum }, nums) => nums.split(',').includes(String(itemNum)),
  itemCategoryCodes: ({ itemCategoryCode }, codes) => codes.split(',').includes(itemCategoryCode),
  itemDepartment: ({ itemDepartment = '' }, departments) => departments.split(',').includes(itemDepartment),
  itemDepartments: ({ itemDepartment = '' }, departments) => departments.split(',').includes(itemDepartment),
  ignoreItemTypes: ({ itemType }, types) => !types.split(',').includes(String(itemType)),
  filterItemTypeQuery: ({ itemType }, types) => !types.split(',').includes(String(itemType)),
  itemManufactureFlag: ({ itemManufactureFlag }) => itemManufactureFlag === true,
  itemWholesaleFlag: ({ itemWholesaleFlag }) => itemWholesaleFlag,
  filterType: (item, trade) => !STATES[STOPPED[trade] ?? '']?.(item),
  filterNoStock: ({ itemInventoryQty }) => itemInventoryQty !== 0,
  queryRecommendPage: (item) => popularity(item) > 30,
  queryOnlyNew: ({ newItem }) => newItem,
  queryTransferPolicyItem: (item) => transferPolicies([item]).length > 0,
  queryBoundGood: ({ boundGood }) => boundGood,
  itemLabelNums: isLabelled,
  itemBrand: ({ itemBrand = '' }, brands) => brands.split(',').includes(itemBrand),
  itemStates: (item, states) => states.split(',').some((state) => STATES[state]?.(item)),
  lastEditTime: ({ itemLastEditTime }, since) => itemLastEditTime > since,
  filterInverytoryAmountZero: ({ itemCenterInventoryQty }) => itemCenterInventoryQty !== 0,
  queryInverytoryAmountZero: ({ itemInventoryQty = 0 }) => itemInventoryQty <= 0,
  minPrice: (item, price) => boxPrice(item) >= Number(price),
  maxPrice: (item, price) => boxPrice(item) <= Number(price),
};

/** Fields that cost the back office time. It only reads them if the query also has one of these flags. */
const READ_APART: Record<string, string[]> = {
  posItemKits: ['queryKit'],
  posItemGrades: ['queryFindItemGrade', 'findItemGrade', 'findGradeItem', 'queryGradeItem'],
  itemInventoryQty: ['queryInventory'],
  itemCenterInventoryQty: ['queryCenterInventory'],
  posImageDTOS: ['queryItemImage'],
  itemBranchTransferPrice: ['queryTransferPrice'],
  itemLatestInPrice: ['queryLatestInPrice'],
  itemBranchSalePrice: ['queryBranchSalePrice'],
  itemBranchSalePrice2: ['queryBranchSalePrice'],
  itemBranchSalePrice3: ['queryBranchSalePrice'],
  itemBranchSalePrice4: ['queryBranchSalePrice'],
};

/** Returns the goods in the asked order. Without the field their numbers decide, which are higher for newer ones. */
function sorted(found: SeedGoods[], { sortField = '', sortType }: Fields): SeedGoods[] {
  const direction = sortType === 'desc' ? -1 : 1;
  const value = (item: Fields) =>
    sortField === 'itemWholesalePrice' ? boxPrice(item) : (item[sortField] ?? item.itemNum);
  const compare = (a: Fields, b: Fields) =>
    typeof value(a) === 'string' ? value(a).localeCompare(value(b), 'zh') : value(a) - value(b);
  return found.toSorted((a, b) => direction * compare(a, b));
}

/** Returns those of the goods that a lookup asks for, with their prices and stock at its branch. */
function matching(found: SeedGoods[], asked: Fields, world: World) {
  const { branchNum, centerBranchNum } = asked;
  // Queries write false as a word, and an empty list as an empty text.
  const filters = Object.entries(FILTERS).filter(([name]) => !['', 'false'].includes(String(asked[name] || '')));
  const places = placesOf(world, asked);
  // Clients order from the branch that they send, which may itself belong to a centre.
  const own = world.branches.find((branch) => branch.branchNum === Number(branchNum));
  const centre = Number(centerBranchNum) || own?.centerBranchNum;
  const centrePlaces = placesOf(world, { branchNum: centre });
  const task = asked.checkOrderMissionFid && world.documents('countingTask').read(asked.checkOrderMissionFid);
  return found
    .filter(({ itemDelTag }) => !itemDelTag || asked.queryAll)
    .filter(({ itemNum }) => !task || task.details.some((line: { itemNum: number }) => line.itemNum === itemNum))
    .map((item) => ({
      ...pricedAt(world, branchNum, item),
      itemInventoryQty: stockAt(world, item.itemNum, places),
      itemCenterInventoryQty: stockAt(world, item.itemNum, centrePlaces),
    }))
    .filter((item) => filters.every(([name, filter]) => filter(item, String(asked[name]))));
}

/** Returns the categories of the goods that a lookup asks for, and those above them. */
export function categoriesWith(asked: Fields, world: World) {
  const codes = new Set(matching(world.goods, asked, world).map(({ itemCategoryCode }) => itemCategoryCode));
  return world.categories.filter(({ categoryCode }) => [...codes].some((code) => code.startsWith(categoryCode)));
}

/** Returns goods for a lookup, with only the requested fields. */
function answer(found: SeedGoods[], { body, params, query }: Incoming, world: World) {
  const isOn = (flag: string) => String(body[flag]) === 'true';
  const wanted = String(params.extract ?? query.extract ?? body.extract ?? '')
    .split(',')
    .filter((field) => READ_APART[field]?.some(isOn) ?? true);

  const rows = matching(found, body, world);
  // A lookup by number returns all of the goods.
  const limit = body.itemNumString ? rows.length : 50;
  const figuresOf = askedFigures(world, body);
  return page(sorted(rows, body), { limit, ...body }).map((item) => {
    const promoted = { transferPromotions: transferPromotions(item), ...item };
    const known = { ...promoted, ...figuresOf(item), count: rows.length };
    return Object.fromEntries(Object.entries(known).filter(([field]) => wanted.includes(field)));
  });
}

const byText = takes(GOODS_QUERY, (incoming, world) => {
  const text = String(incoming.body.queryFields ?? '');
  const { itemFinds } = incoming.body as { itemFinds?: { itemBarcode: string; itemName: string }[] };
  if (itemFinds) {
    const isAsked = ({ itemBarcode, itemName }: SeedGoods) =>
      itemFinds.some((each) => each.itemBarcode === itemBarcode || each.itemName === itemName);
    return answer(world.goods.filter(isAsked), incoming, world);
  }
  const found = world.goods.filter(({ itemName, itemCode, itemBarcodes, itemPinyin }) =>
    mentions(text, itemName, itemCode, itemBarcodes, itemPinyin),
  );
  return answer(found, incoming, world);
});

const byBarcode = takes(GOODS_QUERY, (incoming, world) => {
  const { barCode } = incoming.body;
  const found = world.goods.filter(
    ({ itemCode, itemBarcodes, posItemGrades = [] }) =>
      itemCode === barCode ||
      itemBarcodes?.split(',').includes(barCode) ||
      posItemGrades.some(({ itemGradeBarcode }) => itemGradeBarcode === barCode),
  );
  return answer(found, incoming, world);
});

/** The codes are in the path, or for the wholesale service in the query. A blank means all categories. */
const byCategory = takes(['itemCategoryCode', ...GOODS_QUERY], (incoming, world) => {
  const codes = String(incoming.params.codes ?? incoming.query.itemCategoryCode).trim();
  const found = world.goods.filter(({ itemCategoryCode }) => !codes || codes.split(',').includes(itemCategoryCode));
  return answer(found, incoming, world);
});

export const goodsFinders = { byText, byBarcode, byCategory };

const goodsOf = (world: World, itemNum: unknown): SeedGoods | undefined =>
  world.goods.find((item) => item.itemNum === Number(itemNum));

/** Templates of goods by head office, each with its categories. */
const templates = [
  { itemFlagNum: 1, itemFlagName: '每日必订', branchs: [], categories: ['0201', '0202', '05'] },
  { itemFlagNum: 2, itemFlagName: '周末水果', branchs: [{ branchNum: 11 }], categories: ['010101', '0102', '0104'] },
];
/** Whether a product belongs to one of the templates, by their numbers. */
export const isInTemplate = ({ itemCategoryCode }: SeedGoods, nums: readonly string[]): boolean =>
  templates.some(
    ({ itemFlagNum, categories }) => nums.includes(String(itemFlagNum)) && categories.includes(itemCategoryCode),
  );

/** New goods of the season, which shops look up. */
const newGoods = (world: World) => [
  {
    itemFlagNum: 3,
    itemFlagName: '当季新品',
    itemFlagStartTime: `${world.time().slice(0, 4)}-01-01 00:00:00`,
    itemFlagEndTime: `${world.time().slice(0, 4)}-12-31 23:59:59`,
    itemFlagDetails: world.goods.slice(0, 3).map((posItem) => ({
      itemNum: posItem.itemNum,
      posItem: {
        ...pick(posItem, ['itemNum', 'itemName', 'itemCode', 'itemBarcode']),
        posImages: posItem.posImageDTOS,
      },
    })),
  },
];

export const goodsBasics = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'POST item/findShort/queryField': byText,
    'POST item/findShort/barCodeV2': byBarcode,
    'POST item/findShort/itemCategoryCode/:codes/:extract': byCategory,
    'POST item/findShort/itemFlag': takes(['itemFlagNum', ...GOODS_QUERY], (incoming, world) => {
      const found = world.goods.filter((item) => isInTemplate(item, [String(incoming.body.itemFlagNum)]));
      return answer(found, incoming, world);
    }),
    'GET item/findGrade/itemNum/:item/branchNum/:branch': takes(['itemDepartment'], ({ params }, world) => {
      const item = goodsOf(world, params.item);
      const { itemNum, posItemGrades = [] } = item ? pricedAt(world, params.branch, item) : {};
      return posItemGrades.map(({ itemGradeSpec: itemSpec, ...grade }) => ({ ...grade, itemNum, itemSpec }));
    }),
    'GET item/branchSalePrice/itemNum/:item': ({ params, headers }, world) => {
      const item = goodsOf(world, params.item);
      return { itemSalePrice: item && pricedAt(world, headers['x-login-branch_num'], item).itemBranchSalePrice };
    },
    'POST item/findLotPrice': takes(
      ['itemPriceDTOs', 'storehouseNum', 'branchNum', 'centerBranchNum', 'clientFid'],
      ({ body }, world) =>
        (body.itemPriceDTOs as { itemNum: number; itemLotNumber?: string }[]).map(({ itemNum, itemLotNumber }) => {
          const item = goodsOf(world, itemNum);
          const lot = world.lots.find(
            (each) =>
              each.itemNum === itemNum &&
              each.lotNumber === itemLotNumber &&
              each.storehouseNum === Number(body.storehouseNum),
          );
          return {
            itemTransferPrice: item?.itemTransferPrice,
            itemWholesalePrice: item?.itemWholesalePrice,
            itemCostPrice: lot?.lotCostPrice ?? item?.itemCostPrice,
          };
        }),
    ),
    'POST item/generateBarCode': takes(['itemCode', 'itemCategoryCode'], ({ body }) =>
      ean13(Number(body.itemCode) || 0),
    ),
    'POST item/findPreMemo': takes(['itemNums', 'clientFid'], ({ body }) => ({ [body.itemNums[0]]: '要熟一点的' })),

    'GET itemType/findAll': (_, world) => world.categories,
    'GET itemCategory/findAll': (_, world) => world.categories.map(({ categorySequence: _, ...category }) => category),
    'GET subPosItemType': takes(['categoryCode'], ({ query }, world) =>
      world.categories
        .map(({ categoryCode }) => categoryCode)
        .filter((code) => code !== query.categoryCode && code.startsWith(String(query.categoryCode))),
    ),
    'GET itemCategory/find': takes(GOODS_QUERY, (_, world) =>
      world.categories.map(({ categoryParentCode, ...category }) => ({
        ...category,
        parentCategoryCode: categoryParentCode,
      })),
    ),
    'POST itemCategory/save': takes(
      ['categoryCode', 'categoryName', 'categoryParentCode', 'categoryParentName'],
      ({ body }, world) => {
        const { categoryCode, categoryName, categoryParentCode } = body;
        const known = world.categories.find((category) => category.categoryCode === categoryCode);
        if (known) known.categoryName = categoryName;
        else
          world.categories.push({
            categoryCode,
            categoryName,
            categoryParentCode: categoryParentCode || undefined,
            categorySequence: world.categories.length + 1,
          });
      },
    ),

    'GET itemFlag/find': takes(['var', 'type', ...PAGE], ({ query }, world) =>
      page(
        (query.type === '新品模板' ? newGoods(world) : templates)
          .filter(({ itemFlagName }) => itemFlagName.includes(query.var ?? ''))
          // The goods of a template are only in its record.
          .map((template) => ({ ...template, categories: undefined, itemFlagDetails: undefined })),
        query,
      ),
    ),
    'GET itemFlag/read/:num': ({ params }, world) =>
      [...templates, ...newGoods(world)].find(({ itemFlagNum }) => itemFlagNum === Number(params.num)),
    'GET itemUnit/find': (_, world) => world.units,
    'POST itemUnit/save': takes(['itemUnitName'], ({ body }, world) => {
      if (world.units.some(({ itemUnitName }) => itemUnitName === body.itemUnitName)) throw new Refusal('单位已存在');
      world.units.push({ itemUnitName: body.itemUnitName, itemUnitRate: 1, itemUnitType: '固定换算' });
    }),
    'GET itemDepartment/find': (_, world) => world.departments.map((itemDepartmentName) => ({ itemDepartmentName })),
    'GET itemBrand/find': () =>
      ['晨光', '福满', '洁诺', '金穗'].map((posItemBrandName, i) => ({
        posItemBrandCode: String(i + 1),
        posItemBrandName,
      })),
    'GET managementTemplate/find': takes(['branchNums'], () => [
      { managementTemplateNum: 1, managementTemplateName: '全品类' },
      { managementTemplateNum: 2, managementTemplateName: '生鲜' },
    ]),
    'GET standardGoods/read/:barcode': ({ params }, world) => {
      const known = world.goods.find(({ itemBarcodes }) => itemBarcodes?.split(',').includes(params.barcode!));
      if (!known) return undefined;
      const { itemName, itemSpec, itemRegularPrice } = known;
      return { itemBarcode: params.barcode, itemName, itemSpec, itemRegularPrice };
    },
    'GET findSingleParams/branchNum/:branch/paramType/:type': takes(['requestBranchNum'], () => [
      { itemLabelNum: 1, paramName: '当季', appType: true },
      { itemLabelNum: 2, paramName: '促销', appType: false },
    ]),
  },
});
