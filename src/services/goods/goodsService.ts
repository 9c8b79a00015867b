import { findByEitherForm } from '#/services/goods/barcode';
import type { CategoryRecord } from '#/services/goods/categoryTree';
import type { GoodsGrade, GoodsRecord, LotRecord, StockLot } from '#/services/goods/records';
import { byUser } from '#/services/http/byUser';
import { backOffice } from '#/services/http/calls';
import type { Paging } from '#/services/http/paging';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

const center = backOffice('/vireon-center/v2', 'content');
const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** Further data that a lookup reads with each product. */
type GoodsExtra =
  | 'checkWmsBarCode'
  | 'findItemSize'
  | 'findRequestOnLoadQty'
  | 'queryABCReport'
  | 'queryAfloatQty'
  | 'queryAppItemLabel'
  | 'queryBoundGood'
  | 'queryBranchLabel'
  | 'queryBranchSalePrice'
  | 'queryCategoryParam'
  | 'queryCenterInventory'
  | 'queryCount'
  | 'queryFatherItem'
  | 'queryFindItemGrade'
  | 'queryInventory'
  | 'queryItemHasMatrix'
  | 'queryItemImage'
  | 'queryItemLabel'
  | 'queryKit'
  | 'queryLatestInPrice'
  | 'queryPolicyPrice'
  | 'queryPurchasePrice'
  | 'queryRegularPrice'
  | 'queryRequestLimit'
  | 'queryRequestOnlineQty'
  | 'queryRequestTemplate'
  | 'querySaleCommission'
  | 'querySaleFlag'
  | 'queryTodaySaleQty'
  | 'queryTotalInventory'
  | 'queryTransferOutInventory'
  | 'queryTransferPrice'
  | 'queryWholesaleParameter'
  | 'queryWholesalePrice';

/** Which goods a lookup finds. */
type GoodsFilter =
  | 'defaultSupplier'
  | 'filterBranchItemPriceAdj'
  | 'filterInverytoryAmountZero'
  | 'filterKitItemNum'
  | 'queryByWmsBoxCode'
  | 'queryInverytoryAmountZero'
  | 'queryLabelItemSort'
  | 'queryMonthNoRequestItem'
  | 'queryTransferPolicyItem'
  | 'filterDepartmentRequesTime'
  | 'filterItemPriceTagFlag'
  | 'filterNoAllowReturn'
  | 'filterNoStock'
  | 'filterRequestNoStock'
  | 'filterSaleFlag'
  | 'filterSleep'
  | 'filterStockCease'
  | 'filterTypeFilterSleepItem'
  | 'findGradeItem'
  | 'findItemGrade'
  | 'findPosItemKit'
  | 'findWeedOut'
  | 'itemEliminativeFlag'
  | 'itemManufactureFlag'
  | 'itemWholesaleFlag'
  | 'purchaseUsual'
  | 'queryAll'
  | 'queryGradeItem'
  | 'queryNew'
  | 'queryOnlyNew'
  | 'queryRecentOrder'
  | 'queryRecommend'
  | 'queryRecommendPage'
  | 'queryRequestAdd'
  | 'wholesaleNoFilterStock';

/** Filters and paging of a product lookup. Numbers, codes and type codes are joined by ",". */
export interface GoodsQuery extends Partial<Paging>, Partial<Record<GoodsExtra | GoodsFilter, boolean>> {
  branchNum?: number;
  centerBranchNum?: number;
  loginBranchNum?: number;
  /** The branch whose prices are adjusted. */
  operateBranchNum?: number;
  storehouseNum?: number;
  supplierNum?: number;
  /** Finds the goods of one supplier. */
  querySupplierNum?: number;
  supplierAgreementNo?: string;
  clientFid?: string;
  requestBatchId?: number | string;
  requestOrderType?: number;
  clientRequestTimeFoodId?: number;
  itemDepartment?: string;
  /** Several departments, joined by ",". */
  itemDepartments?: string;
  itemBrand?: string;
  itemMethod?: string;
  /** Any of "正常", "停售", "停购", "休眠" and "新品". */
  itemStates?: string[];
  itemNumString?: string;
  /** Finds the goods of these ranges. */
  managementTemplateNums?: string;
  /** Finds each product that has the barcode or the name. */
  itemFinds?: { itemBarcode: string; itemName: string }[];
  itemLabelNums?: string;
  minPrice?: number;
  maxPrice?: number;
  categoryCode?: string;
  ignoreItemTypes?: string;
  filterItemTypeQuery?: string;
  /** Kinds of goods as a list, for requests of wholesale clients. */
  filterItemTypes?: string[];
  /** 0 all goods, 1 without goods of direct sale, 2 only goods of direct sale. */
  filterDirectItemType?: number;
  /** The trade, such as "连锁", and the kind of document. */
  filterType?: string;
  taskType?: string;
  orderType?: string;
  querySource?: string;
  lastPriceType?: string;
  /** Reads sales figures over these numbers of days, joined by ",". */
  querySaleDay?: string;
  /** Reads the quantity sold in this number of days. */
  saleQtyDay?: number;
  /** Reads ordered and received quantities over these days, joined by ",". 0 for a figure that isn't shown. */
  queryOrderQty?: string;
  /** The hours of the day that each figure covers, "HH:mm:ss-HH:mm:ss", joined by ",". */
  queryOrderTime?: string;
  sortField?: string;
  sortType?: 'asc' | 'desc';
  /** Finds goods that were changed after this time: "YYYY-MM-DD HH:mm:ss". */
  lastEditTime?: string;
}

interface GoodsLookup extends GoodsQuery {
  /** The wanted fields, joined by ",". */
  extract: string;
  queryFields?: string;
  barCode?: string;
  itemCategoryCodes?: string[];
}

/** The fields that every lookup requests, before the caller's own. */
const FIELDS = [
  'itemNum',
  'itemName',
  'itemCode',
  'itemCostMode',
  'itemSpec',
  'itemPinyin',
  'itemBarcode',
  'itemType',
  'itemCategoryCode',
  'itemUnit',
  'itemAssistUnit',
  'itemAssistRate',
  'itemInventoryUnit',
  'itemInventoryRate',
  'itemTransferUnit',
  'itemTransferRate',
  'itemPurchaseUnit',
  'itemPurchaseRate',
  'itemWholesaleUnit',
  'itemWholesaleRate',
].join(',');

const extract = (extra: string): string => [...new Set(`${FIELDS},${extra}`.split(','))].join(',');

const findByText = byUser(
  center.postList<GoodsRecord, GoodsLookup>('/basic/item/findShort/queryField'),
  whs.postList<GoodsRecord, GoodsLookup>('item.findshort.queryfield'),
);

/** Goods by name, code, barcode or mnemonic code. */
export const getItemsByField = (text: string, query: GoodsQuery = {}, extra = ''): Promise<GoodsRecord[]> =>
  findByText({ ...query, queryFields: text, extract: extract(extra) });

/** Longer lists of codes are sent in the body. */
const LONGEST_PATH = 1000;

const findByCategory = center.postList<GoodsRecord, { codes: string; extract: string; query: GoodsQuery }>(
  ({ codes, extract }) => `/basic/item/findShort/itemCategoryCode/${codes}/${extract}`,
  { write: ({ query }) => query },
);
const findByCategories = center.postList<GoodsRecord, GoodsLookup>('/basic/item/findShort/queryField');

/** Goods of categories, whose codes are joined by ",". */
export const getItemsByCategory = (codes: string, query: GoodsQuery = {}, extra = ''): Promise<GoodsRecord[]> =>
  codes.length < LONGEST_PATH
    ? findByCategory({ codes, extract: extract(extra), query })
    : findByCategories({ itemCategoryCodes: codes.split(','), ...query, extract: extract(extra) });

const findByBarcode = byUser(
  center.postList<GoodsRecord, GoodsLookup>('/basic/item/findShort/barCodeV2'),
  whs.postList<GoodsRecord, GoodsLookup>('item.findshort.barcodev2', {
    headers: ({ branchNum }): Record<string, string> =>
      branchNum === undefined ? {} : { 'x-branch-nums': String(branchNum) },
  }),
);

export async function getItemByBarCode(barCode: string, query: GoodsQuery = {}, extra = ''): Promise<GoodsRecord[]> {
  if (/^https?:\/\//.test(barCode)) throw new Error($t({ defaultMessage: '条码格式不正确' }));
  return findByEitherForm(barCode, (code) =>
    findByBarcode({ barCode: code, queryFindItemGrade: true, ...query, extract: extract(extra) }),
  );
}

export interface GoodsCriteria extends GoodsQuery {
  categoryCode?: string;
  barcode?: string;
  keywords?: string;
}

/** Returns goods with their pictures by category, barcode or text; the first given one is used. */
export function getGoods({ categoryCode, barcode, keywords, ...query }: GoodsCriteria, extraFields: string[] = []) {
  const wanted = { queryItemImage: true, ...query };
  const known = FIELDS.split(',');
  const extra = [
    'posImageDTOS',
    ...extraFields.filter((field) => field !== 'posImageDTOS' && !known.includes(field)),
  ].join(',');
  if (categoryCode) return getItemsByCategory(categoryCode, wanted, extra);
  if (barcode) return getItemByBarCode(barcode, wanted, extra);
  return getItemsByField(keywords || ' ', wanted, extra);
}

interface FlatCategory extends Omit<CategoryRecord, 'parentCategoryCode'> {
  categoryParentCode?: string;
}

const named = (categories: FlatCategory[]): CategoryRecord[] =>
  categories.map(({ categoryCode, categoryName, categoryParentCode, categorySequence }) => ({
    categoryCode,
    categoryName,
    parentCategoryCode: categoryParentCode,
    categorySequence,
  }));

export const getCategoryRecords = center.getList<CategoryRecord>('/basic/itemType/findAll', { read: named });
/** Categories that hold goods for the given filters. */
export const getGoodsCategories = center.getList<CategoryRecord, GoodsQuery | undefined>('/basic/itemCategory/find');
export const getAllCategories = center.getList<CategoryRecord>('/basic/itemCategory/findAll', { read: named });

/** A grade at a branch. It has some of its fields under the names of a product. */
interface BranchGrade extends GoodsGrade, Pick<Partial<GoodsRecord>, 'itemSpec' | 'itemUnit' | 'itemSaleCeaseFlag'> {}

const asGrade = ({ itemSpec, itemUnit, itemSaleCeaseFlag, ...grade }: BranchGrade): GoodsGrade => ({
  ...grade,
  itemGradeSpec: grade.itemGradeSpec ?? itemSpec,
  itemGradeUnit: grade.itemGradeUnit ?? itemUnit,
  itemGradeSaleCeaseFlag: itemSaleCeaseFlag ?? grade.itemGradeSaleCeaseFlag,
});

const findGrades = center.getList<GoodsGrade, { itemNum: number; branchNum: number }>(
  ({ itemNum, branchNum }) => `/basic/item/findGrade/itemNum/${itemNum}/branchNum/${branchNum}`,
  {
    read: (grades: BranchGrade[]) => grades.map(asGrade),
    write: () => ({ itemDepartment: getSession().user.appUserDepartment }),
    headers: ({ branchNum }) => ({ 'x-branch-nums': String(branchNum) }),
  },
);

/** The grades of a graded product. */
export const getGradeItem = (itemNum: number, branchNum = getSession().user.branchNum) =>
  findGrades({ itemNum, branchNum });

const findLots = center.getList<LotRecord, { itemNum: number; storehouseNum: number; noAmount: number }>(
  ({ itemNum, storehouseNum }) => `/inventory/findItemLots/storehouseNum/${storehouseNum}/itemNum/${itemNum}`,
  { write: ({ noAmount }) => (noAmount > 0 ? { noAmount } : {}) },
);

/** The lots of a product in a storehouse. */
export const getItemLots = (itemNum: number, storehouseNum: number, noAmount = 0) =>
  findLots({ itemNum, storehouseNum, noAmount });

interface LotQuery {
  itemNum: number;
  branchNum?: number;
  /** Default: the lots of all storehouses. */
  storehouseNum?: number;
  limit: number;
  /** Leaves out lots without stock. */
  filterZero: boolean;
}
/** The lots of a product in several storehouses. */
export const getLotList = center.postList<StockLot, LotQuery>('/inventory/findItemLotsAll');

export interface SingleParam {
  itemLabelNum?: number;
  paramName: string;
  /** Used by the app. */
  appType?: boolean;
  /** Its goods are sorted by hand. */
  appItemSortBySerial?: boolean;
}

const findParams = center.getList<SingleParam, { paramType: number; requestBranchNum?: number }>(
  ({ paramType }) => `/basic/findSingleParams/branchNum/${getSession().user.branchNum}/paramType/${paramType}`,
  {
    write: ({ requestBranchNum }) => ({ requestBranchNum }),
    headers: () => ({ 'x-branch-nums': String(getSession().user.branchNum) }),
  },
);

/** Labels by type; 2 are the labels of goods. */
export const getLabels = (paramType = 1, requestBranchNum?: number) => findParams({ paramType, requestBranchNum });

interface LotPriceQuery {
  itemPriceDTOs: { itemNum: number; itemLotNumber?: string }[];
  storehouseNum: number;
  branchNum: number;
  centerBranchNum?: number;
  clientFid?: string;
}
export interface LotPrice {
  itemTransferPrice?: number;
  itemWholesalePrice?: number;
  itemCostPrice?: number;
}
export const getLotPrice = center.postList<LotPrice, LotPriceQuery>('/basic/item/findLotPrice');

interface ItemStock {
  itemNum: number;
  inventoryAmount: number;
  inventoryAssistAmount?: number;
}
export const getItemInventories = center.postList<
  ItemStock,
  { itemNums: number[]; branchNum: number; storehouseNum?: number }
>('/inventory/findItemInventories');

/** A template of goods. Without branches it applies to every branch. */
export interface ItemFlag {
  itemFlagNum: number;
  itemFlagName: string;
  branchs?: { branchNum: number }[];
  /** The period in which the template is valid. */
  itemFlagStartTime?: string;
  itemFlagEndTime?: string;
  /** The goods of the template, if a single one is read. */
  itemFlagDetails?: {
    itemNum: number;
    posItem: Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemCode' | 'itemBarcode'> & {
      posImages?: GoodsRecord['posImageDTOS'];
    };
  }[];
}
export const getItemFlags = center.getList<
  ItemFlag,
  { offset?: number; limit?: number; var?: string; type?: string } | undefined
>('/basic/itemFlag/find');
export const getItemFlagDetail = center.get<ItemFlag | undefined, number>((num) => `/basic/itemFlag/read/${num}`, {
  // Templates may still hold removed goods, which have no record.
  defaults: { itemFlagDetails: [{ posItem: { itemName: '', itemCode: '' } }] },
});

const findByTemplate = center.postList<GoodsRecord, GoodsLookup & { itemFlagNum: number | string }>(
  '/basic/item/findShort/itemFlag',
);
export const getItemsByTemplate = (itemFlagNum: number | string, query: GoodsQuery = {}, extra = '') =>
  findByTemplate({ ...query, itemFlagNum, extract: extract(extra) });

export const getBranchSalePrice = center.get<{ itemSalePrice: number }, number>(
  (itemNum) => `/basic/item/branchSalePrice/itemNum/${itemNum}`,
);

/** Goods in the national register, which may lack any of these. */
export type StandardGoods = Partial<Pick<GoodsRecord, 'itemBarcode' | 'itemName' | 'itemSpec' | 'itemRegularPrice'>>;
export const getStandardGoods = center.get<StandardGoods | undefined, string>(
  (barcode) => `/basic/standardGoods/read/${barcode}`,
);
export const generateBarCode = center.post<string, { itemCategoryCode: string; itemCode: string }>(
  '/basic/item/generateBarCode',
);

export interface GoodsUnit {
  itemUnitName: string;
  itemUnitRate: number;
  itemUnitType: '固定换算' | '浮动换算';
}
export const getUnits = center.getList<GoodsUnit>('/basic/itemUnit/find');
export const addUnit = center.post<void, { itemUnitName: string }>('/basic/itemUnit/save');
/** A new category. Each save names the parent in its own way. */
export interface NewCategoryForm extends Pick<CategoryRecord, 'categoryCode' | 'categoryName'> {
  /** Absent at the top. */
  categoryParentCode?: string;
  categoryParentName: string;
}
export const saveCategory = center.post<void, NewCategoryForm>('/basic/itemCategory/save');
export const getDepartments = center.getList<{ itemDepartmentName: string }>('/basic/itemDepartment/find');
export interface Brand {
  posItemBrandCode: string;
  posItemBrandName: string;
  posItemBrandPinYin?: string;
}
export const getBrands = center.getList<Brand>('/basic/itemBrand/find');
/** A range of goods that branches may carry. */
export interface ManagementTemplate {
  managementTemplateNum: number;
  managementTemplateName: string;
}
export const getManagementTemplates = center.getList<ManagementTemplate, { branchNums?: string }>(
  '/basic/managementTemplate/find',
);

export interface ItemBatch {
  pri: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  lotProducingDate: string;
  lotTare?: number;
}
export const getBatchItemLots = center.getList<ItemBatch, { itemNum: number; storehouseNum: number }>(
  '/inventory/findBatchItemLots',
);
/** Reads the stored remarks of a client, by the number of the goods. */
export const getItemPreMemo = center.post<
  Record<number, string> | undefined,
  { itemNums: number[]; clientFid: string }
>('/basic/item/findPreMemo');
/** The goods' page for wholesale clients, as HTML. */
export const getDealerItemDetail = whs.get<{ itemDetailContext: string }, { itemNum: number }>('item.readdetail', {
  headers: { 'Content-Type': 'application/json' },
});
