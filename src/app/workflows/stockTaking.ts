import AsyncStorage from '@react-native-async-storage/async-storage';
import type { Task } from 'redux-saga';
import { all, call, cancel, put, select, take, takeLeading } from 'redux-saga/effects';
import type { RootState } from '#/app/rootReducer';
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
import { clearGoods, STORED_AT_ONCE, takeCatalogue, withCatalogue } from '#/trade/stock/count/database';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';

/** When the last complete download started: what was edited since then is fetched by the next one. */
export const LAST_EDIT_TIME = 'stockTableNewGoodsLastEditTime';
/** How far a download of everything has come that was interrupted. */
const PROGRESS = 'stockTableNewGoodsProgress';
/** Goods that the database has refused, asked for again by the next download. */
export const REFUSED = 'stockTableNewGoodsRefused';
/** Where and by which categories goods are counted, for a count that begins without a network. */
const PLACES = 'stockTablePlaces';
const PAGE = 200;

/** What a full device can't note is fetched once more by the next download. */
const keep = (key: string, text: string): Promise<void> => AsyncStorage.setItem(key, text).catch(() => {});

const { setState } = stockTakingSlice.actions;

/** Keeps the offline goods catalogue; one download at a time, none while signed out or in the background. */
export function* stockTaking(): Generator {
  while (true) {
    const downloads = (yield takeLeading([downloadProduct, appActive], download)) as Task;
    const stop = yield take([logout, appHide]);
    yield cancel(downloads);
    if (logout.match(stop)) yield call(clear);
  }
}

const clear = () => clearGoods().catch((error) => processError(error, 'download stocktaking goods error'));

type Trigger = ReturnType<typeof downloadProduct> | ReturnType<typeof appActive>;

function* download(trigger: Trigger): Generator {
  const { stockTaking: draft } = (yield select()) as RootState;
  if (appActive.match(trigger) && !draft.loading) return;
  yield put(setState({ loading: true }));
  if (!draft.storehouses.length) yield put(setState((yield call(readPlaces)) as Places));
  if (!(yield call(hasNetwork))) {
    yield put(setState({ loading: false }));
    return;
  }

  const { isFree, release } = takeCatalogue();
  try {
    yield isFree;
    if (downloadProduct.match(trigger) && trigger.payload === 'reload') {
      yield put(setState({ count: 0 }));
      yield call(clearGoods);
    }
    yield call(fetchGoods);
    yield call(tellWhetherKept);
  } catch (error) {
    Modal.error($t({ defaultMessage: '商品档案更新失败，请重新下载' }));
    processError(error, 'download stocktaking goods error');
  } finally {
    release();
  }
  yield call(delay, 500);
  yield put(setState({ loading: false }));
}

let isTold = false;

/** Says once where a device can't keep the goods. */
async function tellWhetherKept(): Promise<void> {
  if (isTold || (await withCatalogue(async ({ isKept }) => isKept))) return;
  isTold = true;
  Toast.info($t({ defaultMessage: '本机无法保存商品资料，下次打开后需重新下载' }), 5);
}

interface Progress {
  startedAt: string;
  /** How many goods have arrived, and the number of the last one. They come sorted by their numbers. */
  offset: number;
  itemNum: number;
}

const fromTheFirst = (startedAt = serverTime()): Progress => ({ startedAt, offset: 0, itemNum: 0 });

/** Where an interrupted download goes on: changes since its first start are fetched by the next one. */
async function interrupted(): Promise<Progress> {
  const progress = await readStored<Progress>(PROGRESS);
  if (!progress) {
    await clearGoods();
    return fromTheFirst();
  }
  if (progress.offset === 0) return progress;
  // Goods that were deleted meanwhile have moved the others forward, out of reach.
  const [last] = await getCataloguePage(progress.offset - 1, 1, '');
  return last && last.itemNum <= progress.itemNum ? progress : fromTheFirst(progress.startedAt);
}

type Places = Partial<Pick<RootState['stockTaking'], 'storehouses' | 'categories'>>;

const readPlaces = async () => (await readStored<Places>(PLACES)) ?? {};

/** Fetches what changed since the last complete download; without one, what is still missing. */
function* fetchGoods(): Generator {
  const [storehouses, categories] = (yield all([
    call(getStorehouses, undefined, { orderUserCheck: true }),
    call(getCategoryRecords),
  ])) as [Awaited<ReturnType<typeof getStorehouses>>, Awaited<ReturnType<typeof getCategoryRecords>>];
  const places: Places = { storehouses, categories: extendedCategoryTree(categories) };
  yield put(setState(places));
  yield call(keep, PLACES, JSON.stringify(places));

  const isEmpty = ((yield call(getGoodsCount)) as number) === 0;
  const lastEditTime = isEmpty ? null : ((yield call(AsyncStorage.getItem, LAST_EDIT_TIME)) as string | null);
  const progress = isEmpty || lastEditTime ? fromTheFirst() : ((yield call(interrupted)) as Progress);
  const isWhole =
    (yield* fetchPages(progress, lastEditTime ?? '')) || (yield* fetchPages(fromTheFirst(progress.startedAt)));
  if (!isWhole) throw new Error('商品档案不完整');
  yield put(setState({ count: 1 }));
  yield call(keep, LAST_EDIT_TIME, progress.startedAt);
  yield call(AsyncStorage.removeItem, PROGRESS);
}

/** Stores goods page by page, and answers whether the device has as many as the back office now. */
function* fetchPages({ startedAt, offset, itemNum }: Progress, lastEditTime = ''): Generator<unknown, boolean> {
  const extra = lastEditTime ? { queryAll: true } : {};
  const whole = (yield call(getItemsCount, { lastEditTime: '', queryCount: true })) as number;
  const total = lastEditTime
    ? ((yield call(getItemsCount, { lastEditTime, queryCount: true, ...extra })) as number)
    : whole;
  const keepProgress = () => keep(PROGRESS, JSON.stringify({ startedAt, offset, itemNum }));
  if (!lastEditTime) {
    yield call(AsyncStorage.removeItem, LAST_EDIT_TIME);
    yield call(keepProgress);
  }
  const refused = (yield call(fetchRefused)) as number[];
  const waiting: CatalogueGoods[] = [];
  const storeWaiting = async () => {
    refused.push(...(await storePage(waiting.splice(0))));
    await keepRefused(refused);
    if (!lastEditTime) await keepProgress();
  };
  try {
    while (offset < total) {
      const goods = (yield call(getCataloguePage, offset, PAGE, lastEditTime, extra)) as CatalogueGoods[];
      if (goods.length === 0) break;
      offset += goods.length;
      itemNum = goods.at(-1)!.itemNum;
      waiting.push(...goods);
      if (waiting.length >= STORED_AT_ONCE) yield call(storeWaiting);
      yield put(setState({ count: offset / total }));
    }
  } finally {
    // What has arrived stays, also when the connection breaks or somebody leaves the app.
    if (waiting.length > 0) yield call(storeWaiting);
  }
  yield call(keepRefused, refused);
  return ((yield call(getGoodsCount)) as number) + new Set(refused).size >= whole;
}

const keepRefused = (itemNums: number[]): Promise<void> =>
  itemNums.length > 0 ? keep(REFUSED, JSON.stringify([...new Set(itemNums)])) : AsyncStorage.removeItem(REFUSED);

/** Puts a page into the catalogue, and answers the numbers of the goods that the database has refused. */
async function storePage(goods: CatalogueGoods[]): Promise<number[]> {
  const gradesOf = (list: CatalogueGoods[]) =>
    isSupermarket()
      ? list.flatMap(({ itemType, itemNum, posItemGrades }) =>
          itemType === GRADED ? (posItemGrades ?? []).map((grade) => ({ itemNum, ...grade })) : [],
        )
      : [];
  const [gone, kept] = [goods.filter(({ itemDelTag }) => itemDelTag), goods.filter(({ itemDelTag }) => !itemDelTag)];
  const [goneGrades, keptGrades] = [gradesOf(gone), gradesOf(kept)];

  // They line up at once: what empties the catalogue, such as a sign-out, comes after all of them.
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

/** Asks once more for the goods that were refused the last time; answers those that are refused again. */
async function fetchRefused(): Promise<number[]> {
  const itemNums = (await readStored<number[]>(REFUSED)) ?? [];
  if (itemNums.length === 0) return [];
  const goods = await getCataloguePage(0, itemNums.length, '', { itemNumString: itemNums.join(',') });
  return goods.length > 0 ? storePage(goods) : [];
}
