import AsyncStorage from '@react-native-async-storage/async-storage';
import { isAnyOf, type ListenerEffectAPI, type ThunkDispatch, type UnknownAction } from '@reduxjs/toolkit';
import type { RootState } from '#/app/rootReducer';
import type { StartListening } from '#/app/workflows/rootSaga';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { getStorehouses } from '#/services/branch/branches';
import { processError } from '#/services/diagnostics/crashReport';
import { extendedCategoryTree } from '#/services/goods/categoryTree';
import { getCategoryRecords } from '#/services/goods/goodsService';
import { GRADED } from '#/services/goods/gradeOver';
import { hasNetwork } from '#/services/http/network';
import { serverTime } from '#/services/http/serverClock';
import { delay } from '#/services/platform/delay';
import { readStored } from '#/services/platform/readStored';
import { appActive, appHide, downloadProduct, logout } from '#/services/session/appActions';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import {
  getGoodsCount,
  removeGoods,
  removeGradedGoods,
  storageGoods,
  storageGradedGoods,
} from '#/trade/stock/count/catalogueRows';
import { getCataloguePage, getItemsCount } from '#/trade/stock/count/catalogueService';
import type { CatalogueGoods } from '#/trade/stock/count/catalogueTables';
import { clearGoods, STORED_AT_ONCE, takeTurn, withCatalogue } from '#/trade/stock/count/database';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';

/** The start of the last complete download. The next one loads all later edits. */
export const LAST_EDIT_TIME = 'stockTableNewGoodsLastEditTime';
/** The progress of an interrupted complete download. */
const PROGRESS = 'stockTableNewGoodsProgress';
/** Goods that the database has refused. The next download requests them again. */
export const REFUSED = 'stockTableNewGoodsRefused';
/** The storehouses and categories of counts, for a count that begins without a network. */
const PLACES = 'stockTablePlaces';
const PAGE = 200;

/** Stores a text. If the device is full, the next download loads the data again. */
const keep = (key: string, text: string): Promise<void> => AsyncStorage.setItem(key, text).catch(() => {});

const { setState } = stockTakingSlice.actions;

/** `pause` waits for a promise, and throws when the download is cancelled. */
type Workflow = ListenerEffectAPI<RootState, ThunkDispatch<RootState, unknown, UnknownAction>>;

/**
 * Updates the offline goods catalogue, with one download at a time. It stops while the user is signed out or the app is
 * in the background.
 */
export function stockTaking(startListening: StartListening): void {
  /** The signal of the latest download, aborted when it has ended. */
  let running: AbortSignal | undefined;
  startListening({
    matcher: isAnyOf(downloadProduct, appActive, logout, appHide),
    effect: async (action, workflow) => {
      if (logout.match(action) || appHide.match(action)) workflow.cancelActiveListeners();
      else if (!running || running.aborted) {
        running = workflow.signal;
        await download(action, workflow);
      }
      if (logout.match(action)) await takeTurn(clearGoods);
    },
  });
}

async function download(trigger: UnknownAction, workflow: Workflow): Promise<void> {
  const { getState, dispatch, pause } = workflow;
  const { stockTaking: draft } = getState();
  if (appActive.match(trigger) && !draft.loading) return;
  dispatch(setState({ loading: true }));
  if (!draft.storehouses.length) dispatch(setState(await pause(readPlaces())));
  if (await pause(hasNetwork())) {
    await takeTurn(async () => {
      workflow.throwIfCancelled();
      if (downloadProduct.match(trigger) && trigger.payload === 'reload') {
        dispatch(setState({ count: 0 }));
        await clearGoods();
      }
      await fetchGoods(workflow);
      await tellWhetherKept();
    }).catch((error) => {
      workflow.throwIfCancelled();
      Modal.error($t({ defaultMessage: '商品档案更新失败，请重新下载' }));
      processError(error, 'download stocktaking goods error');
    });
    await pause(delay(500));
  }
  dispatch(setState({ loading: false }));
}

let isTold = false;

/** Tells the user once if the device can't store the goods. */
async function tellWhetherKept(): Promise<void> {
  if (isTold || (await withCatalogue(async ({ isKept }) => isKept))) return;
  isTold = true;
  Toast.info($t({ defaultMessage: '商品资料未能存到本机，下次打开后需重新下载' }), 5);
}

interface Progress {
  startedAt: string;
  /** The number of loaded goods, and the number of the last one. Goods are sorted by their numbers. */
  offset: number;
  itemNum: number;
}

const fromTheFirst = (startedAt = serverTime()): Progress => ({ startedAt, offset: 0, itemNum: 0 });

/** Returns the progress of an interrupted download. Changes since its start are loaded by the next one. */
async function interrupted(): Promise<Progress> {
  const progress = await readStored<Progress>(PROGRESS);
  if (!progress) {
    await clearGoods();
    return fromTheFirst();
  }
  if (progress.offset === 0) return progress;
  // If goods were deleted since, later ones have moved to pages that are already loaded.
  const [last] = await getCataloguePage(progress.offset - 1, 1, '');
  return last && last.itemNum <= progress.itemNum ? progress : fromTheFirst(progress.startedAt);
}

type Places = Partial<Pick<RootState['stockTaking'], 'storehouses' | 'categories'>>;

const readPlaces = async () => (await readStored<Places>(PLACES)) ?? {};

/** Loads the changes since the last complete download, or the missing goods without one. */
async function fetchGoods(workflow: Workflow): Promise<void> {
  const { getState, dispatch, pause } = workflow;
  const [storehouses, categories] = await pause(
    Promise.all([getStorehouses(undefined, { orderUserCheck: true }), getCategoryRecords()]),
  );
  const places: Places = {
    // An unreadable list is empty, and mustn't replace the last one.
    storehouses: storehouses.length > 0 ? storehouses : getState().stockTaking.storehouses,
    categories: extendedCategoryTree(categories),
  };
  dispatch(setState(places));
  await keep(PLACES, JSON.stringify(places));

  const isEmpty = (await getGoodsCount()) === 0;
  const lastEditTime = isEmpty ? null : await AsyncStorage.getItem(LAST_EDIT_TIME);
  const progress = isEmpty || lastEditTime ? fromTheFirst() : await pause(interrupted());
  const isWhole =
    (await fetchPages(workflow, progress, lastEditTime ?? '')) ||
    (await fetchPages(workflow, fromTheFirst(progress.startedAt)));
  if (!isWhole) throw new Error('商品档案不完整');
  dispatch(setState({ count: 1 }));
  await keep(LAST_EDIT_TIME, progress.startedAt);
  await AsyncStorage.removeItem(PROGRESS);
}

/** Stores goods page by page. Returns whether the device then has as many as the back office. */
async function fetchPages(
  { dispatch, pause }: Workflow,
  { startedAt, offset, itemNum }: Progress,
  lastEditTime = '',
): Promise<boolean> {
  const extra = lastEditTime ? { queryAll: true } : {};
  const whole = await pause(getItemsCount({ lastEditTime: '', queryCount: true }));
  const total = lastEditTime ? await pause(getItemsCount({ lastEditTime, queryCount: true, ...extra })) : whole;
  const keepProgress = () => keep(PROGRESS, JSON.stringify({ startedAt, offset, itemNum }));
  if (!lastEditTime) {
    await AsyncStorage.removeItem(LAST_EDIT_TIME);
    await keepProgress();
  }
  const refused = await pause(fetchRefused());
  const waiting: CatalogueGoods[] = [];
  const storeWaiting = async () => {
    refused.push(...(await storePage(waiting.splice(0))));
    await keepRefused(refused);
    if (!lastEditTime) await keepProgress();
  };
  try {
    while (offset < total) {
      const goods = await pause(getCataloguePage(offset, PAGE, lastEditTime, extra));
      if (goods.length === 0) break;
      offset += goods.length;
      itemNum = goods.at(-1)!.itemNum;
      waiting.push(...goods);
      if (waiting.length >= STORED_AT_ONCE) await storeWaiting();
      dispatch(setState({ count: offset / total }));
    }
  } finally {
    // Stores the loaded goods, also after a lost connection or when the user leaves the app.
    if (waiting.length > 0) await storeWaiting();
  }
  await keepRefused(refused);
  return (await getGoodsCount()) + new Set(refused).size >= whole;
}

const keepRefused = (itemNums: number[]): Promise<void> =>
  itemNums.length > 0 ? keep(REFUSED, JSON.stringify([...new Set(itemNums)])) : AsyncStorage.removeItem(REFUSED);

/** Stores a page in the catalogue. Returns the numbers of the goods that the database has refused. */
async function storePage(goods: CatalogueGoods[]): Promise<number[]> {
  const gradesOf = (list: CatalogueGoods[]) =>
    isSupermarket()
      ? list.flatMap(({ itemType, itemNum, posItemGrades }) =>
          itemType === GRADED ? (posItemGrades ?? []).map((grade) => ({ itemNum, ...grade })) : [],
        )
      : [];
  const [gone, kept] = [goods.filter(({ itemDelTag }) => itemDelTag), goods.filter(({ itemDelTag }) => !itemDelTag)];
  const [goneGrades, keptGrades] = [gradesOf(gone), gradesOf(kept)];

  // All four are queued together, so that a sign-out empties the catalogue after them.
  const [, refused, , refusedGrades] = await Promise.all([
    gone.length > 0 && removeGoods(gone),
    kept.length > 0 ? storageGoods(kept) : [],
    goneGrades.length > 0 && removeGradedGoods(goneGrades),
    keptGrades.length > 0 ? storageGradedGoods(keptGrades) : [],
  ]);

  const itemNums = [...refused, ...refusedGrades].flatMap(({ itemNum }) => itemNum ?? []);
  if (refused.length + refusedGrades.length > 0)
    processError(new Error('商品档案保存异常'), 'download stocktaking goods error', { itemNums });
  return [...new Set(itemNums)];
}

/** Requests the goods again that were refused the last time. Returns those that are refused again. */
async function fetchRefused(): Promise<number[]> {
  const itemNums = (await readStored<number[]>(REFUSED)) ?? [];
  if (itemNums.length === 0) return [];
  const goods = await getCataloguePage(0, itemNums.length, '', { itemNumString: itemNums.join(',') });
  return goods.length > 0 ? storePage(goods) : [];
}
