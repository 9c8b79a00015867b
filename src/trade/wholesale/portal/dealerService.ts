import type { StorehouseRecord } from '#/services/branch/branches';
import type { CategoryRecord, CategoryTreeNode } from '#/services/goods/categoryTree';
import { categoriesAtLevel, categoryTree } from '#/services/goods/categoryTree';
import { goodsLookups, type LookupRules } from '#/services/goods/goodsLookups';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { backOffice } from '#/services/http/calls';
import { omit } from '#/services/http/pick';
import type { ResponseEnvelope } from '#/services/http/reply';
import { START_PATIENCE } from '#/services/http/timeLimit';
import { getSession } from '#/services/session/session';
import type { Setting } from '#/services/session/setting';
import type { ClientRecord } from '#/services/session/user';
import { mentions } from '#/services/text/mentions';
import type { CenterNotice } from '#/trade/message/messages';
import type { wholesaleClient } from '#/trade/wholesale/portal/lockUser';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import { formatItems } from '#/trade/wholesale/wholesalePrices';

const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');
const headers = { 'Content-Type': 'application/json' };

// Goods

const defaults: GoodsQuery = {
  filterType: '批发',
  taskType: '批发',
  orderType: '批发订单',
  queryItemImage: true,
  queryWholesalePrice: true,
  queryCenterInventory: true,
  queryPolicyPrice: true,
};
const FIELDS =
  'itemNum,itemType,itemName,itemCategory,itemSpec,itemPinyin,itemCode,itemBarcode,itemUnit,itemCostMode,itemRegularPrice,itemTransferPrice,itemTransferRate,itemAssistUnit,itemAssistRate,itemTransferUnit,itemInventoryRate,itemInventoryUnit,itemPurchaseRate,itemPurchaseUnit,itemWholesaleUnit,itemWholesaleRate,itemPolicyPromotionPriceDTO,clientOverCenterInventoryQty,itemPlace';
const WHOLESALE_FIELDS =
  'posImageDTOS,itemBarcode,itemSaleAmount,itemTag,itemBranchSalePrice,itemInventoryQty,itemDelTag,itemBars,itemCenterInventoryQty,itemWholesaleUnit,itemWholesalePrice,itemWholesaleRate,itemBranchSalePrice,itemProductingDate,itemValidPeriod,newItem,itemCentoryInventoryQty,itemFixAssistWholesalePrice,itemWholesaleLowerLimit,itemWholesaleMultiple,itemWholesaleUpperLimit,itemWholesalePolicyLimit,inventoryUnitEnable,posItemBaseUnitEnable,posItemRegularPrice,itemInventoryCostPrice,policyPrice,itemWholesalePolicyLimit,itemWholesaleBillLimit,posItemUpperLimit,hasRequestUseQty,posItemGrades,noAllowReturn,itemCategoryCode,clientOverCenterInventoryQty,posItemMatrix,appItemLabels,posItemWholesaleRate';

const extract = (extra: string): string => `${FIELDS},${extra}`;

/** Longer lists of category codes are sent in the body. */
const LONGEST_PATH = 1000;

type GoodsLookup = GoodsQuery & { queryFields: string; itemCategoryCodes?: string[]; extract: string };
const byField = whs.postList<WholesaleGoods, GoodsLookup>('item.findshort.queryfield');
const byCategory = whs.postList<WholesaleGoods, { codes: string; extra: string; body: GoodsQuery }>(
  'item.findshort.itemcategorycode',
  {
    query: ({ codes, extra }) => ({ itemCategoryCode: codes, extract: extract(extra) }),
    write: ({ body }) => body,
  },
);
const afterSales = whs.postList<WholesaleGoods, GoodsLookup>('item.aftersales.application.query');

const getDealerGoodsByField = (queryFields: string, body: GoodsQuery, extra = '') =>
  byField({ ...body, queryFields, extract: extract(extra) });
export const getItemsAftersalesByField = (queryFields: string, body: GoodsQuery, extra = '') =>
  afterSales({ ...body, queryFields, extract: extract(extra) });
const getDealerGoodsByCategory = (codes: string, body: GoodsQuery, extra = '') =>
  codes.length < LONGEST_PATH
    ? byCategory({ codes, extra, body })
    : byField({ itemCategoryCodes: codes.split(','), queryFields: codes, ...body, extract: extract(extra) });

/** Returns functions that search goods in the wholesale service. */
export const wholesaleLookups = (rules: LookupRules<WholesaleGoods>) =>
  goodsLookups<WholesaleGoods>({
    calls: { byCategory: getDealerGoodsByCategory, byText: getDealerGoodsByField },
    scope: () => ({ itemDepartment: getSession().user.appUserDepartment }),
    prepare(rows, asked) {
      const { setting, user } = getSession();
      return formatItems(rows as WholesaleGoods[], asked, setting, user);
    },
    ...rules,
  });

export const { getItems: getDealerItems, searchItems: searchDealerItems } = wholesaleLookups({
  defaults,
  extra: WHOLESALE_FIELDS,
});

// Categories

interface FlatCategory {
  categoryCode: string;
  categoryName: string;
  categoryParentCode?: string;
}
/** Restricts the categories to those with matching goods. */
interface CategoryQuery {
  branchNum?: number;
  clientFid?: string;
  itemDepartment?: string;
  filterType?: '批发' | '批发销售';
  /** Type codes joined by ",". */
  filterItemTypeQuery?: string;
  filterInverytoryAmountZero?: boolean;
  queryOnlyNew?: boolean;
  clientRequestTimeFoodId?: number;
  /** Whether to add the category of new goods. */
  showCategoryNew?: boolean;
}
const getDealerWholesaleCategories = whs.getList<CategoryRecord, CategoryQuery>('wholesaleitem.findtype', {
  headers,
  read: (categories: FlatCategory[]) =>
    categories.map(({ categoryCode, categoryName, categoryParentCode }) => ({
      categoryCode,
      categoryName,
      parentCategoryCode: categoryParentCode,
    })),
});

/** The service's own category of new goods, which comes first, whatever level of categories is shown. */
const NEW_GOODS = '_new_';

export async function getLevelCategories(asked: CategoryQuery): Promise<CategoryTreeNode[]> {
  const tree = categoryTree(await getDealerWholesaleCategories(asked));
  const isNew = ({ key }: CategoryTreeNode) => key === NEW_GOODS;
  return [
    ...tree.filter(isNew),
    ...categoriesAtLevel(
      tree.filter((node) => !isNew(node)),
      getSession().setting.appMaxCategoryLevelSet || 1,
    ),
  ];
}

// Options of the portal

interface StorehouseOptions {
  /** Only returns storehouses that the user may use. */
  orderUserCheck?: boolean;
}
interface WholesaleStorehouse extends Pick<StorehouseRecord, 'storehouseNum' | 'storehouseName' | 'storehouseActived'> {
  /** Whether goods for wholesale usually leave from here. */
  storehouseWholesaleTag?: boolean;
}
const findStorehouses = whs.getList<WholesaleStorehouse, StorehouseOptions & { branchNum: number }>('storehouse.find', {
  headers,
});
export const getDealerStorehouses = async (branchNum = getSession().user.branchNum, asked: StorehouseOptions = {}) =>
  (await findStorehouses({ ...asked, branchNum })).filter(({ storehouseActived }) => storehouseActived);

interface DealerLabel {
  paramName: string;
  itemLabelNum: number;
  /** Whether the label is an entry of the client's menu. */
  appWholesaleBookType?: boolean;
}
const findLabels = whs.getList<DealerLabel, { paramType: number; branchNum: number }>('singleparams.find', { headers });
export const getDealerLabels = (paramType = 1) => findLabels({ paramType, branchNum: getSession().user.branchNum });

/** The user whose notices are read. */
interface NoticeReader {
  type?: string | number;
  userId?: string | number;
  clientFid?: string;
}
const findNotices = whs.postList<CenterNotice, NoticeReader & { branchNum: number }>('centernotice.find');
const getWholesaleSaleNotices = (branchNum: number, asked: NoticeReader) => findNotices({ ...asked, branchNum });

/** Returns head office's notices for wholesale clients. */
export function findClientNotices(): Promise<CenterNotice[]> {
  const { branchNum, userId, clientFid } = getSession().user;
  return getWholesaleSaleNotices(branchNum, { type: '批发商网上公告', userId, clientFid });
}

/** Returns the settings of the account set for orders of wholesale clients. */
export const getDealerSettins = whs.get<Partial<Setting>>('chaindelivery.find', {
  headers,
  // Empty for a company without settings.
  read: (settings?: Partial<Setting>) => settings ?? {},
  timeout: START_PATIENCE,
});
export const getDealerInnerReasons = whs.getList<{ reasonName: string; reasonCode: string }>('innerreasons.find', {
  headers,
});

interface ChildClientQuery {
  /** The client whose outlets are searched. */
  parentClient?: string;
  parentClientFids: string[];
  /** Part of the outlet's name. */
  keywords?: string;
}
export const getChildPOSClient = whs.postList<ClientRecord, ChildClientQuery>('client.getchild', {
  write: ({ parentClient, parentClientFids }) => ({ parentClientFid: parentClient, parentClientFids }),
  read: (clients: ClientRecord[], { keywords = '' }) =>
    clients.filter(({ clientName }) => mentions(keywords, clientName)),
  timeout: START_PATIENCE,
});

/** Returns the outlets of the clients that the signed-in client manages. */
export function findOutlets(asked: Omit<ChildClientQuery, 'parentClientFids'> = {}): Promise<ClientRecord[]> {
  const { whsClientList = [], storedClientFid } = getSession().user;
  const family = [...whsClientList.map(({ clientFid }) => clientFid), ...(storedClientFid ? [storedClientFid] : [])];
  return getChildPOSClient({ ...asked, parentClientFids: family });
}

// Locks of documents

type LockOwner = ReturnType<typeof wholesaleClient>;
interface LockedOrder {
  orderFid: string;
  orderType: string;
  user: Partial<LockOwner>;
}
const lock = whs.post<ResponseEnvelope, LockedOrder>('order.lock', { payload: 'envelope' });
const release = whs.post<ResponseEnvelope, LockedOrder>('order.releaselock', { payload: 'envelope' });

export const lockClientOrder = (orderFid: string, orderType: string, user: LockOwner) =>
  lock({ orderFid, orderType, user: omit(user, ['appUserDepartment']) });
export const unlockClientOrder = (orderFid: string, orderType: string, user: LockOwner) =>
  release({ orderFid, orderType, user });
