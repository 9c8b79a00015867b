import { isGone, once } from '#/documents/takeOnce';
import { type ListedTimes, MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import { assistQuantity } from '#/services/documents/assistQuantity';
import { nextDetailNum } from '#/services/documents/lineNumber';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { COMMON_USES, type FieldUses, LINE_USES, type SentFields, sentFields } from '#/services/documents/sentFields';
import { type GoodsQuery, getGoods } from '#/services/goods/goodsService';
import type { GoodsRecord, OrderLine } from '#/services/goods/records';
import { lineUnit } from '#/services/goods/units';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { product } from '#/services/numbers/round';
import type { User } from '#/services/session/user';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';
import type { AdjustOrder } from '#/trade/stock/adjustment/inventoryAdjust';

const inventory = backOffice('/vireon-center/v2/inventory', 'content');
const JSON_TYPE = { 'Content-Type': 'application/json' };

export function createAdjustmentLine(goods: GoodsRecord, useAssistUnit: boolean): OrderLine {
  const { itemUseUnit, itemUseRate } = lineUnit(goods, 'Inventory', { enableAssistUnit: useAssistUnit });
  const itemPrice = goods.itemInventoryCostPrice ?? 0;
  return {
    orderDetailNum: nextDetailNum(),
    itemNum: goods.itemNum,
    itemGradeNum: goods.itemGradeNum,
    itemName: goods.itemName,
    itemCode: goods.itemCode,
    itemPinyin: goods.itemPinyin,
    itemBarcode: goods.itemBarcode,
    itemBarcodes: goods.itemBarcode,
    itemUnit: goods.itemUnit,
    itemSpec: goods.itemSpec,
    itemCostMode: goods.itemCostMode,
    itemAssistUnit: goods.itemAssistUnit,
    itemPrice,
    itemUsePrice: product(itemPrice, itemUseRate),
    itemUseUnit,
    itemUseRate,
    itemQty: 0,
    itemUseQty: 0,
    itemLotNumber: '',
    itemMemo: '',
  };
}

const defaults: GoodsQuery = { filterType: '库存', orderType: '库存调整', queryInventory: true };

export const getAdjustmentGoods = (query: Parameters<typeof getGoods>[0]) =>
  getGoods({ ...defaults, ...query }, [
    'itemInventoryUnit',
    'itemInventoryRate',
    'itemInventoryCostPrice',
    'posItemKits',
    'posItemGrades',
  ]);

/** The stock of a product in one storehouse of a branch. */
export interface InventoryRow {
  branchNum: number;
  inventoryAmount: number;
}
interface InventoryQuery extends Paging {
  branchNums: readonly number[];
  itemNums: readonly number[];
}
export const queryInventory = inventory.postList<InventoryRow, InventoryQuery>('/findInventory');

export interface AdjustReason {
  adjustmentReasonCode: string;
  adjustmentReasonName: string;
  adjustmentInoutType: string;
  /** Such as "报损". */
  adjustmentInoutCategory: string;
  adjustmentReasonMemo?: string;
  /** Roles that may use the reason. Without the list every user may. */
  roleIds?: number[];
}
export const getAdjustReasons = backOffice('/vireon-center/v2/basic', 'content').getList<AdjustReason>(
  '/adjustmentReason/find',
);

/** An adjustment in the list, without its lines. */
export type ListedAdjustment = Omit<AdjustOrder, 'details' | 'orderUuid' | 'images' | 'attempt'>;
const find = inventory.postList<ListedAdjustment, DocumentFilters & ListedTimes & Paging & { branchNumStr: string }>(
  '/adjustmentOrder/find/branchNum',
  { headers: ({ branchNumStr }) => ({ 'x-branch-nums': branchNumStr }) },
);
export const getAdjustOrders = (
  page: number,
  limit: number,
  { branchNums, ...filters }: DocumentFilters & ListedTimes & { branchNums: string },
) => find({ branchNumStr: branchNums, dateType: '制单时间', ...filters, ...paging(page, limit) });

/** Returns recent adjustments that look like a new one, to find it after a lost reply. */
export async function findAdjustOrdersLike(order: AdjustOrder, at?: number): Promise<ListedAdjustment[]> {
  const { branchNum, storehouseNum, adjustmentReasonCode: reason } = order;
  const found = await getAdjustOrders(1, MOST_A_DAY, { ...timesAround(at), branchNums: String(branchNum) });
  // The back office may leave out an empty reason.
  return found.filter(
    (each) => each.storehouseNum === storehouseNum && (each.adjustmentReasonCode || '') === (reason || ''),
  );
}

export const getAdjustOrderDetails = inventory.getList<OrderLine, string>(
  (orderFid) => `/adjustmentOrder/read/${orderFid}`,
  { headers: JSON_TYPE },
);

const LINE = {
  ...LINE_USES,
  itemName: 'sent',
  itemNum: 'sent',
  itemQty: 'sent',
  itemUseQty: 'sent',
  itemMemo: 'sent',
  itemUnit: 'sent',
  itemPrice: 'sent',
  itemUseUnit: 'sent',
  itemUseRate: 'sent',
  itemUsePrice: 'sent',
  itemAssistUnit: 'sent',
  itemLotNumber: 'sent',
  itemGradeNum: 'sent',
} satisfies FieldUses<OrderLine>;

const savedLine = (line: OrderLine) => ({
  ...sentFields(line, LINE),
  itemAssistQty: line.itemAssistQty ?? 0,
  ...assistQuantity(line),
});

const HEAD = {
  ...COMMON_USES,
  branchNum: 'sent',
  orderFid: 'sent',
  orderCreator: 'sent',
  adjustmentOrderDirection: 'sent',
  adjustmentReasonCode: 'sent',
  adjustmentReasonName: 'sent',
  storehouseNum: 'sent',
  orderMemo: 'sent',
  itemNum: 'sent',
  itemName: 'shown',
  orderUuid: 'shown',
} satisfies FieldUses<AdjustOrder>;

interface SavedAdjustment extends SentFields<AdjustOrder, typeof HEAD> {
  user: UserInfo;
  bookCode: string;
  orderAuditor: string;
  auditFlag: boolean;
  splitGoods: true;
  imageFlag: true;
  compress: true;
  details: ReturnType<typeof savedLine>[];
}
const save = inventory.post<unknown, SavedAdjustment>('/adjustmentOrder/saveOrUpdate');
export const saveAdjustOrder = (order: AdjustOrder, user: User, auditFlag = false) =>
  save({
    user: getUserInfo(user),
    bookCode: user.bookCode,
    ...sentFields(order, HEAD),
    orderAuditor: auditFlag ? user.userName : order.orderAuditor,
    auditFlag,
    splitGoods: true,
    imageFlag: true,
    compress: true,
    details: order.details.map(savedLine),
  });
export const deleteAdjustOrder = once(
  inventory.post<void, { orderFid: string; user?: UserInfo }>('/adjustmentOrder/delete'),
  isGone(({ orderFid }) => getAdjustOrderDetails(orderFid)),
);
