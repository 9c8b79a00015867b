import AsyncStorage from '@react-native-async-storage/async-storage';
import type { Store } from '@reduxjs/toolkit';
import { noteStored } from '#/app/notStored';
import { isPartOf, PartedRecord, removeKeys, tidy } from '#/app/partedRecord';
import type { RootState } from '#/app/rootReducer';
import { processError } from '#/services/diagnostics/crashReport';
import { STOCK_TAKING_DRAFTS } from '#/services/platform/appConstants';
import { toState } from '#/services/session/slice';
import { emptyCount, type StockTakingOrder, stockTakingSlice } from '#/trade/stock/count/stockTaking';

/** Stays after some sign-outs, so it isn't a part of the stored state. */
let record = new PartedRecord(STOCK_TAKING_DRAFTS);

/**
 * Stores unfinished stock counts at every change, as counting again would be hard work. While one write runs, the
 * following changes wait together for the next.
 */
export function keepCounts(store: Store<RootState>): { flush: () => Promise<void> } {
  record = new PartedRecord(STOCK_TAKING_DRAFTS);
  // A sign-out empties the state, but decides itself whether to remove the record.
  const { drafts: none } = stockTakingSlice.initialState;
  let onDevice = none;
  let writing: Promise<void> | undefined;
  let isFailing = false;
  const latest = () => store.getState().stockTaking?.drafts ?? none;
  const isChanged = () => latest() !== onDevice && latest() !== none;

  async function writeLatest(): Promise<void> {
    try {
      while (isChanged()) {
        const drafts = latest();
        await record.write(drafts);
        onDevice = drafts;
      }
      isFailing = false;
      noteStored(stockTakingSlice.key, true);
    } catch (error) {
      // The next change tries again, so one report is enough.
      if (!isFailing) processError(error, '盘点草稿保存异常');
      isFailing = true;
      noteStored(stockTakingSlice.key, !latest().length);
      throw error;
    } finally {
      writing = undefined;
    }
  }
  const write = (): Promise<void> => {
    if (!writing && isChanged()) writing = writeLatest();
    return writing ?? Promise.resolve();
  };
  let seen = latest();
  store.subscribe(() => {
    if (seen === latest()) return;
    seen = latest();
    if (isFailing && !isChanged()) noteStored(stockTakingSlice.key, true);
    void write().catch(() => {});
  });
  return { flush: write };
}

/** Returns the stored counts, or undefined if there are none or they can't be read. */
export async function readCounts(): Promise<StockTakingOrder[] | undefined> {
  try {
    const drafts = await record.read();
    await tidy([record]);
    // Counts of earlier versions lack newer fields.
    return Array.isArray(drafts)
      ? drafts.map((draft) => toState({ initialState: emptyCount }, draft) as StockTakingOrder)
      : undefined;
  } catch (error) {
    processError(error, '盘点草稿读取异常');
    return undefined;
  }
}

export async function removeCounts(): Promise<void> {
  const keys = await AsyncStorage.getAllKeys();
  await removeKeys(keys.filter((key) => key === STOCK_TAKING_DRAFTS || isPartOf(STOCK_TAKING_DRAFTS, key)));
  record = new PartedRecord(STOCK_TAKING_DRAFTS);
}
