import type { Progress } from '#/documents/savedKind';
import { isGone, once } from '#/documents/takeOnce';
import { type ListedTimes, timesSince } from '#/services/dates/daysAround';
import { processError, sentryLog } from '#/services/diagnostics/crashReport';
import { countedKey } from '#/services/documents/lineKey';
import type { DocumentFilters } from '#/services/documents/orderFields';
import { COMMON_USES, type FieldUses, LINE_USES, sentFields } from '#/services/documents/sentFields';
import { backOffice } from '#/services/http/calls';
import { type Paging, paging } from '#/services/http/paging';
import { pick } from '#/services/http/pick';
import { toSave } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { getUserInfo, type UserInfo } from '#/services/session/userInfo';
import type { StockTakingLine, StockTakingOrder } from '#/trade/stock/count/stockTaking';

const inventory = backOffice('/vireon-center/v2/inventory', 'content');
const headers = { 'Content-Type': 'application/json' };

// Saving an order in pages

const PAGE = 200;

/** The head of an order, which is sent with every page. */
type SavedHead = Partial<Omit<StockTakingOrder, 'details' | 'itemNums' | 'attempt' | 'savedMemo'>> & {
  checkOrderCategories?: string;
};
type SavedLine = Partial<StockTakingLine> & { orderFid: string; itemAssistQty?: number };

interface SavedPage extends SavedHead {
  user: UserInfo;
  /** The number of pages, and the number of this page, starting at 1. */
  zpc: number;
  pc: number;
  /** Whether this is the last page. */
  finish: boolean;
  splitGoods: true;
  details: SavedLine[];
  isAudit?: true;
  orderAuditor?: string;
}
/** An audit settles the differences of stock, so it needs a right of its own. */
const sendPage = inventory.postList<{ orderFid?: string }, SavedPage>('/checkOrder/saveList', {
  right: toSave(undefined, '库存差异处理'),
});

const fromTheFirst: Progress = { arrived: 0, report: () => {} };

/**
 * Sends the lines in pages and skips those that have already arrived. The last page finishes the order. Returns its
 * number.
 */
async function savePages(
  head: SavedHead,
  details: SavedLine[],
  audit: boolean,
  { arrived, report }: Progress,
): Promise<string | undefined> {
  const { user } = getSession();
  const zpc = Math.ceil(details.length / PAGE);
  let answer: { orderFid?: string }[] = [];
  for (let pc = Math.min(arrived + 1, zpc); pc > 0 && pc <= zpc; pc++) {
    answer = await sendPage({
      ...head,
      user: getUserInfo(user),
      zpc,
      pc,
      finish: pc === zpc,
      splitGoods: true,
      details: details.slice((pc - 1) * PAGE, pc * PAGE),
      ...(audit && { isAudit: true, orderAuditor: user.userName }),
    });
    report(pc);
  }
  return answer[0]?.orderFid;
}

const assistQty = ({ itemUseUnit, itemAssistUnit, itemUseQty }: StockTakingLine) =>
  itemAssistUnit && itemUseUnit === itemAssistUnit ? { itemAssistQty: itemUseQty } : {};

const LINE = {
  ...LINE_USES,
  itemName: 'sent',
  itemNum: 'sent',
  itemCode: 'sent',
  itemGradeNum: 'sent',
  itemUseQty: 'sent',
  itemQty: 'sent',
  itemUseRate: 'sent',
  itemUseUnit: 'sent',
  itemAssistUnit: 'sent',
  itemMemo: 'sent',
  // Prices read for the order give the value of surplus goods.
  itemPrice: 'sent',
  itemUsePrice: 'sent',
  itemLotNumber: 'made',
  itemProductDate: 'made',
  orderDetailNum: 'made',
  originalItemUseQty: 'shown',
  originalItemUseUnit: 'shown',
  originalItemUseRate: 'shown',
  originalItemQty: 'shown',
  originalItemLotNumber: 'shown',
  originalItemProductDate: 'shown',
  originalItemMemo: 'shown',
  hasUnitError: 'shown',
  itemPhaseQty: 'shown',
  itemInventoryUseQty: 'shown',
} satisfies FieldUses<StockTakingLine>;

/** Saves the order being counted and returns its number. */
export function saveStockCount(
  order: StockTakingOrder,
  audit = false,
  progress = fromTheFirst,
): Promise<string | undefined> {
  sentryLog(`保存盘点单明细: ${order.orderFid}|${order.details.length}`);
  const keys = order.details.map(countedKey);
  if (new Set(keys).size < keys.length) processError(new Error('商品重复'), '库存盘点', { keys });

  const details = order.details.map((line) => ({
    orderFid: order.orderFid || '',
    ...sentFields(line, LINE),
    itemLotNumber: line.itemLotNumber || '',
    itemProductDate: line.itemProductDate || '',
    orderDetailNum: line.orderDetailNum ?? 0,
    ...assistQty(line),
  }));
  const { details: _lines, itemNums: _goods, attempt: _note, savedMemo: _memo, ...said } = order;
  const head = {
    ...said,
    orderCreator: order.orderCreator || getSession().user.userName,
    checkOrderCategories:
      order.checkOrderScope === '类别盘点'
        ? order.category?.map(({ categoryCode }) => categoryCode).join(',')
        : undefined,
  };
  return savePages(head, details, audit, progress);
}

/** The fields that can be changed in a saved order. */
const SAVED_HEAD = {
  ...COMMON_USES,
  orderUuid: 'sent',
  orderFid: 'sent',
  checkOrderScope: 'sent',
  checkOrderUnit: 'sent',
  storehouseNum: 'sent',
  orderMemo: 'sent',
  branchNum: 'made',
  orderCreator: 'made',
  checkOrderLastEditTime: 'shown',
  savedMemo: 'shown',
  checkOrderExtendParam: 'shown',
  category: 'shown',
  checkOrderMissionFid: 'shown',
  itemNums: 'shown',
  checkOrderDepartments: 'shown',
  checkOrderSnapshot: 'shown',
  snapshot: 'shown',
} satisfies FieldUses<StockTakingOrder>;

/** Saves changes of a saved order and returns its number. */
export function saveStockTakingOrder(
  order: StockTakingOrder,
  audit = false,
  progress = fromTheFirst,
): Promise<string | undefined> {
  const { user } = getSession();
  const details = order.details.map((line) => ({ ...line, orderFid: order.orderFid, ...assistQty(line) }));
  const head = {
    ...sentFields(order, SAVED_HEAD),
    branchNum: order.branchNum || user.branchNum,
    orderCreator: order.orderCreator || user.userName,
  };
  return savePages(head, details, audit, progress);
}

// Orders

export type ListedStockTaking = Pick<
  StockTakingOrder,
  | 'orderFid'
  | 'branchNum'
  | 'storehouseNum'
  | 'storehouseName'
  | 'checkOrderScope'
  | 'checkOrderUnit'
  | 'orderMemo'
  | 'checkOrderLastEditTime'
  | 'checkOrderMissionFid'
  | 'checkOrderExtendParam'
  | 'branchName'
  | 'orderAuditor'
  | 'orderAuditTime'
  | 'snapshot'
> & {
  orderCreateTime: string;
  orderCreator: string;
  /** 1 is not audited. */
  orderState: number;
};

interface StockTakingFilters extends DocumentFilters {
  /** The user who changed the order last. */
  orderUser?: string;
}

const find = inventory.postList<
  ListedStockTaking,
  StockTakingFilters & ListedTimes & Paging & { branchNumStr: string }
>('/checkOrder/find/branchNum', { headers: ({ branchNumStr }) => ({ 'x-branch-nums': branchNumStr }) });
export const getStockTakingOrders = (
  page: number,
  limit: number,
  { branchNums, ...query }: StockTakingFilters & ListedTimes & { branchNums: string },
) => find({ ...query, branchNumStr: branchNums, ...paging(page, limit) });

/** Reads the head of a saved order from the list, as no other request returns its state. */
export async function getStockTakingHead({
  orderFid,
  branchNum,
  orderCreateTime,
}: Pick<StockTakingOrder, 'orderFid' | 'branchNum' | 'orderCreateTime'>): Promise<ListedStockTaking | undefined> {
  const asked = { ...timesSince(orderCreateTime), branchNums: String(branchNum), orderFid };
  const found = await getStockTakingOrders(1, 1, asked);
  return found.find((order) => order.orderFid === orderFid);
}

/** A line of a saved order. Its stored values are only noted when it is opened. */
type SavedCountLine = Omit<StockTakingLine, `original${string}` | 'hasUnitError'>;
const readDetails = inventory.getList<SavedCountLine, { orderFid: string; storehouseNum: number }>(
  ({ orderFid }) => `/checkOrder/findDetails/orderFid/${orderFid}`,
  {
    write: ({ storehouseNum }) => ({
      ...pick(getSession().user, ['branchNum', 'userName', 'userId', 'userCode']),
      storehouseNum,
    }),
    headers,
  },
);
export const getOrderDetails = (orderFid: string, storehouseNum: number) => readDetails({ orderFid, storehouseNum });

export const deleteStockTakingOrder = once(
  inventory.post<void, { orderFid: string; storehouseNum: number }>(
    ({ orderFid }) => `/checkOrder/delete/${orderFid}`,
    { headers, right: '盘点单删除' },
  ),
  isGone(readDetails),
);
export const snapshotOrder = inventory.post<void, string>((orderFid) => `/checkOrder/snapshot/${orderFid}`, {
  headers,
  right: '新增快照',
});
/** Merges several orders of a storehouse into one. The merged orders are deleted. */
export const mergeStockCounts = once(
  inventory.post<void, { orderFids: string[]; storehouseNum: number }>('/checkOrder/merge', {
    write: ({ orderFids }) => ({ orderFids }),
  }),
  isGone(({ orderFids: [orderFid = ''], storehouseNum }) => readDetails({ orderFid, storehouseNum })),
);

/** Checks a count. @public */
export const checkStockCount = inventory.post<unknown, Record<string, unknown>>('/checkOrder/check');

/** Returns the last purchase prices of goods. */
export const getCostPrices = inventory.postList<
  { itemNum: number; lastPrice: number },
  { branchNum: number; storehouseNum: number; itemNums: number[] }
>('/checkOrder/getCostPrices');
