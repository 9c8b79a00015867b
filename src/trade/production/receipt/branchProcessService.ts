import dayjs from 'dayjs';
import { isGone, once } from '#/documents/takeOnce';
import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import { UNKNOWN_STATE } from '#/services/documents/unknownState';
import { goodsLookups } from '#/services/goods/goodsLookups';
import { type GoodsQuery, getGoods } from '#/services/goods/goodsService';
import { roundUsePrice } from '#/services/goods/priceRounding';
import type { GoodsRecord } from '#/services/goods/records';
import { packUnit } from '#/services/goods/units';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { product } from '#/services/numbers/round';
import { toSave } from '#/services/rights/may';
import type { Setting } from '#/services/session/setting';
import type { BranchProcessLine, BranchProcessOrder } from '#/trade/production/receipt/branchProcess';

export const PROCESS_EDIT = '生产入库单编辑';
export const PROCESS_AUDIT = '生产入库单审核';
export const PROCESS_DELETE = '生产入库单删除';

const orders = backOffice('/vireon-center/v2/basic/processingInOrder', 'content');

/** The query for manufactured goods, as only these can be received. */
const PROCESSING_ITEM_QUERY: GoodsQuery = { itemManufactureFlag: true };
const PROCESSING_ITEM_FIELDS =
  'itemProductDate,itemInventoryRate,itemInventoryUnit,itemCostMode,posImageDTOS,itemManufactureFlag,itemBasicPrice';

export const getProductionGoods = (query: Parameters<typeof getGoods>[0]) =>
  getGoods({ ...PROCESSING_ITEM_QUERY, ...query }, PROCESSING_ITEM_FIELDS.split(','));
export const {
  searchItems: searchGoodsToProduce,
  getItems: getGoodsToProduce,
  getItemByScan: getScannedGoodsToProduce,
} = goodsLookups({
  defaults: { ...PROCESSING_ITEM_QUERY, queryItemImage: true },
  extra: PROCESSING_ITEM_FIELDS,
});

/** Returns a new line in the inventory unit of the goods, with a rounded price. */
export function createProcessLine(
  goods: GoodsRecord & { itemBasicPrice?: number; itemProductDate?: string },
  setting: Setting,
): BranchProcessLine {
  const itemPrice = goods.itemBasicPrice ?? 0;
  const { itemUseUnit, itemUseRate } = packUnit(goods, 'Inventory');
  return {
    itemNum: goods.itemNum,
    itemName: goods.itemName,
    itemCode: goods.itemCode,
    itemBarcode: goods.itemBarcode,
    itemSpec: goods.itemSpec,
    itemUnit: goods.itemUnit,
    itemAssistUnit: goods.itemAssistUnit,
    itemCostMode: goods.itemCostMode,
    itemLotNumber: '',
    itemMemo: '',
    itemUseUnit,
    itemUseRate,
    itemUseQty: 0,
    itemQty: 0,
    itemPrice,
    itemUsePrice: roundUsePrice(product(itemPrice, itemUseRate), setting),
    itemProductDate: goods.itemProductDate,
  };
}

export interface BranchProcessQuery extends Paging {
  dateFrom: string;
  dateTo: string;
  /** "待审核", "已审核", or the empty text for all. */
  state: string;
  fid: string;
  branchNums: string;
}
export type ListedProcess = Pick<BranchProcessOrder, 'orderFid' | 'branchName' | 'creator' | 'createTime' | 'state'>;
export const getBranchProcessOrders = orders.postList<ListedProcess, BranchProcessQuery>('/find', {
  defaults: { state: UNKNOWN_STATE },
});
/** Returns recent orders of the branch, to find one after a lost reply. */
export const findProcessOrdersLike = ({ branchNum }: BranchProcessOrder, at?: number): Promise<ListedProcess[]> =>
  getBranchProcessOrders({
    ...timesAround(at),
    ...paging(1, MOST_A_DAY),
    state: '',
    fid: '',
    branchNums: String(branchNum),
  });

/** The values of fields that the back office leaves out when they are empty. */
export const ORDER_DEFAULTS = { state: UNKNOWN_STATE, memo: '', details: [] };
export const getBranchProcessOrder = orders.get<BranchProcessOrder, { orderFid: string }>('/read', {
  defaults: ORDER_DEFAULTS,
});

/** Returns an order as it is sent, with the current time added to its day. */
export const sentNow = <Order extends Pick<BranchProcessOrder, 'orderDate' | 'attempt'>>({
  attempt: _,
  ...order
}: Order) => ({
  ...order,
  orderDate: `${dayjs(order.orderDate).format('YYYY-MM-DD')} ${dayjs().format('HH:mm:ss')}`,
});
type SentProcess = Omit<BranchProcessOrder, 'attempt'>;

const check = orders.post<string | undefined, SentProcess>('/check');
/** Returns a question to confirm before the audit, if there is one. */
export const checkBranchProcess = (order: BranchProcessOrder) => check(sentNow(order));

const save = orders.post<unknown, SentProcess & { auditFlag: boolean }>('/saveOrUpdate', {
  right: toSave(PROCESS_EDIT, PROCESS_AUDIT),
});
export const saveBranchProcess = (order: BranchProcessOrder, auditFlag: boolean) =>
  save({ ...sentNow(order), auditFlag });
export const deleteBranchProcess = once(
  orders.post<void, { orderFid: string }>('/delete', { right: PROCESS_DELETE }),
  isGone(getBranchProcessOrder),
);
