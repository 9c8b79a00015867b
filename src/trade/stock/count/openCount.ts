import { Stopped } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { markOf, mayBeStored } from '#/documents/attempt';
import { changedByBoth } from '#/documents/changedByBoth';
import { loadDraft } from '#/documents/loadDraft';
import { centerLock, type Opening } from '#/documents/openDocument';
import { type LineImage, readPhotos } from '#/documents/photos';
import { holdsTyped } from '#/documents/readings';
import type { Verdict } from '#/documents/savedKind';
import { showsOthersWork } from '#/documents/takenUpAgain';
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
import { asShown, isLineCounted } from '#/trade/stock/count/countedQuantity';
import { getMission, goodsOfTask } from '#/trade/stock/count/countingTaskService';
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
  takenBack,
} from '#/trade/stock/count/stockTaking';
import {
  getCostPrices,
  getOrderDetails,
  getStockTakingHead,
  type ListedStockTaking,
} from '#/trade/stock/count/stockTakingService';

const LOCKED_FOR = 86_400;
const lockOf = (orderFid: string) => centerLock('盘点单', orderFid, LOCKED_FOR);

/** The last purchase prices by product number. */
type LastPrices = ReadonlyMap<number, number>;

export async function readLastPrices(
  { branchNum, storehouseNum }: Pick<StockTakingOrder, 'branchNum' | 'storehouseNum'>,
  lines: readonly StockTakingLine[],
): Promise<LastPrices> {
  const itemNums = [...new Set(lines.map(({ itemNum }) => itemNum))];
  const found = itemNums.length ? await getCostPrices({ branchNum, storehouseNum, itemNums }) : [];
  return new Map(found.map(({ itemNum, lastPrice }) => [itemNum, lastPrice]));
}

/** Returns the line with the last price of its goods. Without a price, or with 0, the line keeps its own. */
export function withLastPrice(line: StockTakingLine, prices: LastPrices): StockTakingLine {
  if (!prices.has(line.itemNum)) return line;
  const priced = { ...line, itemPrice: prices.get(line.itemNum) || line.itemPrice };
  return {
    ...priced,
    itemUsePrice: round(product(priced.itemPrice ?? 0, rateOf(line)), 4),
    itemMoney: lineMoney(priced),
  };
}

const hasStoredLot = ({ originalItemLotNumber: lot }: StockTakingLine): boolean => lot !== undefined;

/** Returns the key of a line with the lot that the back office has for it. */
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

/** Clears the saved values of a line that the back office doesn't have. Its number may be that of another line. */
const NOT_STORED = {
  orderDetailNum: 0,
  originalItemUseQty: undefined,
  originalItemUseUnit: undefined,
  originalItemUseRate: undefined,
  originalItemQty: undefined,
  originalItemLotNumber: undefined,
  originalItemProductDate: undefined,
  originalItemMemo: undefined,
} satisfies Partial<StockTakingLine>;

/**
 * Merges the counts of this device into the lines of the back office. Quantities, unit and rate of a line are taken
 * together. Lines that only this device has come last, also those deleted on the back office meanwhile.
 */
export function mergeCounts(
  stored: readonly StockTakingLine[],
  counted: readonly StockTakingLine[] = [],
): StockTakingLine[] {
  const byKey = (lines: readonly StockTakingLine[], keyOf: (line: StockTakingLine) => string) =>
    new Map(lines.map((line) => [keyOf(line), line]));
  // The earlier lot of a line that was moved to another one may have been counted again since, as a line of its own.
  const ways = [byKey(counted.filter(hasStoredLot), storedKey), byKey(counted, countedKey)];
  const left = new Set(counted);
  const merged = stored.map((line) => {
    const key = countedKey(line);
    const count = ways.map((own) => own.get(key)).find((found) => found && left.has(found));
    if (count) left.delete(count);
    const current = {
      ...line,
      originalItemUseQty: line.itemUseQty,
      originalItemUseUnit: line.itemUseUnit,
      originalItemUseRate: line.itemUseRate,
      originalItemQty: line.itemQty,
      originalItemLotNumber: line.itemLotNumber || '',
      originalItemProductDate: line.itemProductDate || '',
      originalItemMemo: line.itemMemo || '',
      // A line with only a new remark keeps the count of the back office.
      ...(count && (isLineCounted(count) ? pick(count, COUNTED) : pick(count, ['itemMemo']))),
    };
    return perUseUnit(current, line);
  });
  return [...merged, ...Array.from(left, (line) => ({ ...line, ...NOT_STORED }))];
}

const countOf = (line: StockTakingLine): string => storedKey(line) + markOf(pick(line, COUNTED));

/** Returns the lines with unsaved counts. */
const ownLines = ({ details }: StockTakingOrder): StockTakingLine[] =>
  details.filter((line) => isChanged(line) || !isStored(line));

/** Returns the order merged with the counts that other devices have saved since. */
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

/** Returns the remark and the counts of an order, to name what others have changed in them. */
const compared = ({ orderMemo, details }: { orderMemo?: string; details: StockTakingLine[] }) => ({
  orderMemo,
  details: details.map(asShown),
});

/** Returns the order as it was read, without the unsaved changes. */
const asStored = ({ order: { details, savedMemo } }: CountState) =>
  compared({ orderMemo: savedMemo, details: details.filter(isStored).map(takenBack) });

/** Before a saved order is saved again, shows the changes that others have made to it. */
export const showsOthersCounts = showsOthersWork(
  withOthersCounts,
  ({ order }) => [order.orderMemo, order.details.map(countOf).sort()],
  (held, now) => changedByBoth({ opened: asStored(held), held: compared(now.order), now: asStored(now) }),
);

/** Returns the device's unsaved counts for an order. */
export const countsFor = ({ orderFid }: Pick<StockTakingOrder, 'orderFid'>): CountDraft | undefined =>
  stateOf(stockTakingSlice).drafts.find((draft) => draft.orderFid === orderFid);

/**
 * A check for an order that was deleted or merged into another one meanwhile. The unsaved counts become a new order,
 * unless the device already has one.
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

/** Whether the counts were already saved, and only the reply or a picture was lost. */
async function hasArrived(
  { orderFid, storehouseNum, orderMemo }: ListedStockTaking,
  { attempt }: CountDraft,
): Promise<boolean> {
  if (!attempt?.tried) return false;
  const details = await getOrderDetails(orderFid, storehouseNum);
  return holdsTyped({ order: { orderMemo, details } }, attempt.tried);
}

/**
 * Returns the unsaved counts to continue with. Counts older than the order's last change would undo it, so the user
 * decides. Returns undefined when the user stays in the list.
 */
async function chooseCounts(row: ListedStockTaking): Promise<{ counts?: CountDraft } | undefined> {
  const counts = countsFor(row);
  if (!counts || counts.checkOrderLastEditTime >= (row.checkOrderLastEditTime ?? '')) return { counts };
  if (await hasArrived(row, counts)) return { counts: { ...counts, attempt: undefined } };
  return new Promise((resolve) =>
    Modal.alert(
      $t({ defaultMessage: '有未完成单据' }),
      $t({ defaultMessage: '本机有该单据未保存的盘点数据，但单据之后已被修改。' }),
      [
        { text: $t({ defaultMessage: '取消' }), onPress: () => resolve(undefined) },
        { text: $t({ defaultMessage: '放弃本机数据' }), type: 'error', onPress: () => resolve({}) },
        { text: $t({ defaultMessage: '继续本机数据' }), onPress: () => resolve({ counts }) },
      ],
      'warning',
      { onClose: () => resolve(undefined) },
    ),
  );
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

/** Reads the head again, as the list may be outdated. */
const readHead = async (listed: ListedStockTaking): Promise<ListedStockTaking> =>
  (await getStockTakingHead(listed)) ?? listed;

/** Reads a saved order with its lines, pictures and the goods of its task, merged with the device's unsaved counts. */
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
    itemNums: task ? goodsOfTask(task) : [],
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

/** Opens the scanner or a list to continue counting, as set in the user's preferences. */
export const showCounting = (list: 'vio/stock-taking/order' | 'vio/stock-taking/goods', from?: 'orders'): void =>
  navigate(getSession().preferences.enableScanMode ? 'vio/stock-taking/scan-result' : list, { from });

/** Locks a saved order and makes it the one being counted. */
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

/** How a saved order is opened for viewing and correcting. */
export const savedCountOpening = (row: ListedStockTaking): Opening<CountState> => ({
  slice: savedCountSlice,
  key: row.orderFid,
  read: async () => readCount(await readHead(row)),
  lock: lockOf(row.orderFid),
  isEditable: ({ order }) => mayCount(order),
  wasEditable: mayCount(row),
});
