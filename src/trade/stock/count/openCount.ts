import { Stopped } from '#/components/overlay/ask';
import { markOf, mayBeStored } from '#/documents/attempt';
import { changedByBoth } from '#/documents/changedByBoth';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock, type Opening } from '#/documents/openDocument';
import { type LineImage, readPhotos } from '#/documents/photos';
import { holdsTyped } from '#/documents/readings';
import type { Verdict } from '#/documents/savedKind';
import { showsOthersWork } from '#/documents/takenUpAgain';
import { askAboutWork } from '#/documents/unfinished';
import { sentryLog } from '#/services/diagnostics/crashReport';
import { countedKey } from '#/services/documents/lineKey';
import { lineMoney } from '#/services/documents/lineMoney';
import { rateOf } from '#/services/goods/units';
import { pick } from '#/services/http/pick';
import { navigate } from '#/services/navigation/rootNavigation';
import { product, round } from '#/services/numbers/round';
import { getSession, stateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { COUNT_PICTURES, mayCount, savedCountSlice } from '#/trade/stock/count/countDocument';
import { isLineCounted } from '#/trade/stock/count/countedQuantity';
import { getMission } from '#/trade/stock/count/countingTaskService';
import {
  type CountDraft,
  type CountState,
  emptyCount,
  isChanged,
  isStored,
  perUseUnit,
  type StockTakingLine,
  type StockTakingOrder,
  stockTakingSlice,
} from '#/trade/stock/count/stockTaking';
import {
  getCostPrices,
  getOrderDetails,
  getStockTakingHead,
  type ListedStockTaking,
} from '#/trade/stock/count/stockTakingService';

const LOCKED_FOR = 86_400;
const lockOf = (orderFid: string) => centerLock('盘点单', orderFid, LOCKED_FOR);

/** What the goods cost last, by their numbers. */
type LastPrices = ReadonlyMap<number, number>;

export async function readLastPrices(
  { branchNum, storehouseNum }: Pick<StockTakingOrder, 'branchNum' | 'storehouseNum'>,
  lines: readonly StockTakingLine[],
): Promise<LastPrices> {
  const itemNums = [...new Set(lines.map(({ itemNum }) => itemNum))];
  const found = itemNums.length ? await getCostPrices({ branchNum, storehouseNum, itemNums }) : [];
  return new Map(found.map(({ itemNum, lastPrice }) => [itemNum, lastPrice]));
}

/** Gives the line the last price of its goods. Without one, or where that is 0, the line keeps its price. */
export function withLastPrice(line: StockTakingLine, prices: LastPrices): StockTakingLine {
  if (!prices.has(line.itemNum)) return line;
  const priced = { ...line, itemPrice: prices.get(line.itemNum) || line.itemPrice };
  return {
    ...priced,
    itemUsePrice: round(product(priced.itemPrice ?? 0, rateOf(line)), 4),
    itemMoney: lineMoney(priced),
  };
}

/** The lot under which the back office knows a line. */
const storedKey = ({ originalItemLotNumber, ...line }: StockTakingLine): string =>
  countedKey({ ...line, itemLotNumber: originalItemLotNumber ?? line.itemLotNumber });

const COUNTED = [
  'itemUseQty',
  'itemUseUnit',
  'itemUseRate',
  'itemQty',
  'itemLotNumber',
  'itemProductDate',
  'itemMemo',
] as const;

/** The back office doesn't have the line, so it has no stored values either. */
const NOT_STORED = {
  originalItemUseQty: undefined,
  originalItemUseUnit: undefined,
  originalItemUseRate: undefined,
  originalItemQty: undefined,
  originalItemLotNumber: undefined,
  originalItemProductDate: undefined,
  originalItemMemo: undefined,
} satisfies Partial<StockTakingLine>;

/**
 * The lines of the back office with what the device has counted since: quantities, unit and rate of a line belong
 * together. What the device has added comes last, and what somebody has taken away on the back office meanwhile.
 */
export function mergeCounts(
  stored: readonly StockTakingLine[],
  counted: readonly StockTakingLine[] = [],
): StockTakingLine[] {
  const own = new Map(counted.map((line) => [storedKey(line), line]));
  const merged = stored.map((line) => {
    const key = countedKey(line);
    const count = own.get(key);
    own.delete(key);
    const current = {
      ...line,
      originalItemUseQty: line.itemUseQty,
      originalItemUseUnit: line.itemUseUnit,
      originalItemUseRate: line.itemUseRate,
      originalItemQty: line.itemQty,
      originalItemLotNumber: line.itemLotNumber || '',
      originalItemProductDate: line.itemProductDate || '',
      originalItemMemo: line.itemMemo || '',
      // A line that was only remarked on takes the count of the back office.
      ...(count && (isLineCounted(count) ? pick(count, COUNTED) : pick(count, ['itemMemo']))),
    };
    return perUseUnit(current, line);
  });
  return [...merged, ...[...own.values()].map((line) => ({ ...line, ...NOT_STORED }))];
}

const countOf = (line: StockTakingLine): string => storedKey(line) + markOf(pick(line, COUNTED));

/** What was counted here and isn't saved. */
const ownLines = ({ details }: StockTakingOrder): StockTakingLine[] =>
  details.filter((line) => isChanged(line) || !isStored(line));

/** The order with what another device has counted in it since. */
async function withOthersCounts(state: CountState): Promise<CountState> {
  const { order } = state;
  if (!order.orderFid) return state;
  const [stored, head] = await Promise.all([
    getOrderDetails(order.orderFid, order.storehouseNum),
    getStockTakingHead(order),
  ]);
  const shown = new Map(order.details.map((line) => [storedKey(line), line]));
  const details = mergeCounts(stored, ownLines(order)).map((line) => {
    const held = shown.get(storedKey(line));
    const isAsBefore = held && countOf(held) === countOf(line) && held.originalItemQty === line.originalItemQty;
    return isAsBefore ? held : line;
  });
  const savedMemo = head?.orderMemo ?? '';
  const orderMemo = order.orderMemo === (order.savedMemo ?? '') ? savedMemo : order.orderMemo;
  return { ...state, order: { ...order, details, orderMemo, savedMemo } };
}

/** The order as the back office had it when it was read, without what was counted here since. */
const asStored = ({ order: { details, savedMemo } }: CountState) => ({
  orderMemo: savedMemo,
  details: details.filter(isStored).map((line) => ({
    ...line,
    itemUseQty: line.originalItemUseQty,
    itemUseUnit: line.originalItemUseUnit,
    itemLotNumber: line.originalItemLotNumber,
    itemMemo: line.originalItemMemo,
  })),
});

/** A check before a saved order is saved again. */
export const showsOthersCounts = showsOthersWork(
  withOthersCounts,
  ({ order }) => [order.orderMemo, order.details.map(countOf).sort()],
  (held, now) => changedByBoth({ opened: asStored(held), held: now, now: asStored(now) }),
);

/** What the device has counted for an order and not saved. */
export const countsFor = ({ orderFid }: Pick<StockTakingOrder, 'orderFid'>): CountDraft | undefined =>
  stateOf(stockTakingSlice).drafts.find((draft) => draft.orderFid === orderFid);

/**
 * A check for an order that a colleague may have deleted, or merged into another one: what was counted here becomes a new
 * order, unless the device holds one already.
 */
export async function outlastsOrder(state: CountState): Promise<Verdict<CountState>> {
  const { order, photos } = state;
  const { orderFid } = order;
  if (!orderFid || mayBeStored(state) || countsFor(emptyCount) || (await getStockTakingHead(order))) return true;
  const details = ownLines(order).map((line) => ({ ...line, ...NOT_STORED }));
  return {
    doc: {
      order: { ...order, orderFid: '', savedMemo: undefined, snapshot: undefined, details },
      photos: photos.filter(({ local }) => local),
    },
    next: 'stop',
    says: $t({ defaultMessage: '单据{number}已被删除，再次保存会生成新单据' }, { number: orderFid }),
  };
}

/** Whether the order is as these counts have left it: they were saved, and only the reply or a picture was lost. */
async function hasArrived(
  { orderFid, storehouseNum, orderMemo }: ListedStockTaking,
  { attempt }: CountDraft,
): Promise<boolean> {
  if (!attempt?.tried) return false;
  const details = await getOrderDetails(orderFid, storehouseNum);
  return holdsTyped({ order: { orderMemo, details } }, attempt.tried);
}

/**
 * The counts to go on with. Those that are older than the last change of the order would undo it, so the user decides.
 * Nothing when the user stays in the list.
 */
async function chooseCounts(row: ListedStockTaking): Promise<{ counts?: CountDraft } | undefined> {
  const counts = countsFor(row);
  if (!counts || counts.checkOrderLastEditTime >= (row.checkOrderLastEditTime ?? '')) return { counts };
  if (await hasArrived(row, counts)) return { counts: { ...counts, attempt: undefined } };
  const answer = await askAboutWork({
    text: $t({ defaultMessage: '本机有该单据未保存的盘点数据，但单据之后已被修改。' }),
    anew: $t({ defaultMessage: '放弃本机数据' }),
    goOn: $t({ defaultMessage: '继续本机数据' }),
  });
  return answer && { counts: answer === 'goOn' ? counts : undefined };
}

const HEAD = [
  'orderFid',
  'orderState',
  'branchNum',
  'branchName',
  'storehouseNum',
  'storehouseName',
  'checkOrderUnit',
  'checkOrderScope',
  'checkOrderLastEditTime',
  'checkOrderMissionFid',
  'snapshot',
  'orderCreator',
  'orderCreateTime',
  'orderAuditor',
  'orderAuditTime',
] as const;

/** The list may be older than what somebody else has made of the order. */
const readHead = async (listed: ListedStockTaking): Promise<ListedStockTaking> =>
  (await getStockTakingHead(listed)) ?? listed;

/** Reads all that belongs to a saved order: lines, pictures and the goods of its task, with the device's own counts. */
async function readCount(row: ListedStockTaking, counts?: CountDraft, withPrices = false): Promise<CountState> {
  const { orderFid, storehouseNum, checkOrderMissionFid } = row;
  const [stored, pictures, task, prices] = await Promise.all([
    getOrderDetails(orderFid, storehouseNum),
    readPhotos(COUNT_PICTURES, orderFid),
    checkOrderMissionFid ? getMission({ orderFid: checkOrderMissionFid }) : undefined,
    withPrices && counts ? readLastPrices(row, counts.details) : undefined,
  ]);
  sentryLog(`读取盘点单明细: ${orderFid}|${stored.length}`);
  const merged = mergeCounts(stored, counts?.details);
  const details = prices ? merged.map((line, i) => (i < stored.length ? withLastPrice(line, prices) : line)) : merged;
  sentryLog(`生成盘点单明细: ${orderFid}|${details.length}`);
  const codes = row.checkOrderScope === '类别盘点' ? row.checkOrderExtendParam?.itemCategoryCodes : undefined;
  const order: StockTakingOrder = {
    ...emptyCount,
    ...pick(row, HEAD),
    checkOrderExtendParam: row.checkOrderExtendParam ?? {},
    orderMemo: counts?.orderMemo ?? row.orderMemo ?? '',
    savedMemo: row.orderMemo ?? '',
    category: codes?.map((code) => ({ categoryCode: code, categoryName: code })),
    itemNums: task?.itemNums ?? [],
    attempt: counts?.attempt,
    details,
  };
  const { photos: own = [] } = counts ?? {};
  const isRemoved = ({ id }: LineImage) => own.some((photo) => photo.id === id && photo.deleted);
  const photos = pictures.map((photo) => ({ ...photo, deleted: isRemoved(photo) }));
  return { order, photos: [...photos, ...own.filter(({ local }) => local)] };
}

const COUNTING = [
  'vio/stock-taking/scan-result',
  'vio/stock-taking/order',
  'vio/stock-taking/goods',
  'vio/stock-taking/search',
  'vio/stock-taking/detail',
] as const;

/** Counts go on one after the other by scan, or in a list, as the user has chosen. */
export const showCounting = (list: 'vio/stock-taking/order' | 'vio/stock-taking/goods', from?: 'orders'): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/stock-taking/scan-result' : list, { from });

/** Makes a saved order the one that is being counted, under its lock. */
export async function countSavedOrder(listed: ListedStockTaking, from?: 'orders'): Promise<void> {
  await loadDraft({
    slice: stockTakingSlice,
    lock: lockOf(listed.orderFid),
    read: async () => {
      const row = await readHead(listed);
      if (row.orderState > 1) throw new Error($t({ defaultMessage: '单据已审核' }));
      const chosen = await chooseCounts(row);
      if (!chosen) throw new Stopped();
      const count = await readCount(row, chosen.counts, from === 'orders');
      return { ...stateOf(stockTakingSlice), ...count };
    },
    screens: COUNTING,
  });
  showCounting('vio/stock-taking/order', from);
}

/** How a saved order is opened to be looked through and corrected. */
export const savedCountOpening = (row: ListedStockTaking): Opening<CountState> => ({
  slice: savedCountSlice,
  key: row.orderFid,
  read: async () => readCount(await readHead(row)),
  lock: lockOf(row.orderFid),
  isEditable: ({ order }) => mayCount(order),
  wasEditable: mayCount(row),
});
