import AsyncStorage from '@react-native-async-storage/async-storage';
import type { SagaIterator } from 'redux-saga';
import { call, take } from 'redux-saga/effects';
import type { Persistor } from '#/app/persistence';
import { endPush } from '#/app/push';
import {
  STOCK_TAKING_DRAFTS,
  STORE_UNIQUE_ID,
  STORE_UPDATE_KEY,
  STORE_USER_ENV,
} from '#/services/constants/appConstants';
import { reset } from '#/services/navigation/rootNavigation';
import { LogoutReason, logout } from '#/services/session/appActions';
import { IS_DB_UPDATED } from '#/trade/stockTaking/database';

/** What belongs to the device, not to whoever used it. */
const KEPT = [STORE_UPDATE_KEY, STORE_USER_ENV, STORE_UNIQUE_ID, IS_DB_UPDATED];

const ENDS_STOCK_COUNTS: LogoutReason[] = [LogoutReason.branch, LogoutReason.settings];

/** The reducers have reset the state by now; the device, the notices and the screens follow. */
export function* logoutFlow(persistor: Persistor): SagaIterator {
  while (true) {
    const { payload: reason }: ReturnType<typeof logout> = yield take(logout);
    yield call(purge, reason, persistor);
    yield call(endPush);
    reset({ index: 0, routes: [{ name: 'launch' }] });
  }
}

async function purge(reason: LogoutReason, persistor: Persistor): Promise<void> {
  const kept = new Set(KEPT);
  if (!ENDS_STOCK_COUNTS.includes(reason)) kept.add(STOCK_TAKING_DRAFTS);
  try {
    const keys = await AsyncStorage.getAllKeys();
    await AsyncStorage.multiRemove(keys.filter((key) => !kept.has(key) && !persistor.owns(key)));
  } catch (error) {
    console.warn(error);
  }
  // The records of slices are never purged but made to say what the state says: what a reset has emptied goes,
  // what it has left, or what was put back meanwhile, stays.
  await persistor.flush().catch(console.warn);
}
