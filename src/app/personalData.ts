import AsyncStorage from '@react-native-async-storage/async-storage';
import { isPartOf } from '#/app/partedRecord';
import { endPush } from '#/app/push';
import { forgetPerson } from '#/app/rootReducer';
import { processError } from '#/services/diagnostics/crashReport';
import { STORE_UNIQUE_ID, STORE_UPDATE_KEY, STORE_USER_ENV } from '#/services/platform/appConstants';
import { updateLogin } from '#/services/session/login';
import { dispatch, getSession, isStateKey } from '#/services/session/session';
import { forgetPayerCard } from '#/trade/payment/payerCard';
import { clearGoods, IS_DB_UPDATED } from '#/trade/stock/count/database';

/** What belongs to the device, whoever uses it. */
const OF_DEVICE = [STORE_UPDATE_KEY, STORE_USER_ENV, STORE_UNIQUE_ID, IS_DB_UPDATED];

/** Removes what screens have stored for the user. The records of slices follow the state by themselves. */
export async function removePersonalKeys(kept: string[] = []): Promise<void> {
  const keys = await AsyncStorage.getAllKeys();
  const isKept = (key: string) => [...OF_DEVICE, ...kept].some((one) => one === key || isPartOf(one, key));
  await AsyncStorage.multiRemove(keys.filter((key) => !isKept(key) && !isStateKey(key)));
  await forgetPayerCard();
}

/**
 * Names the user who has signed in, as "bookCode/userId". The data of any other user, or of an unknown one, is removed
 * from the device: a sign-in that has expired leaves all of it behind.
 */
export async function claimDevice(owner: string): Promise<void> {
  if (getSession().login.draftsOwner === owner) return;
  // Where the last sign-in has expired, or was ended without a network, its notices would still come.
  void endPush();
  dispatch(forgetPerson());
  // Only counting offline needs the database, and whatever follows there waits until it is empty.
  void clearGoods().catch((error) => processError(error, '商品档案清除异常'));
  await removePersonalKeys().catch((error) => processError(error, '本地数据清除异常'));
  dispatch(updateLogin({ draftsOwner: owner }));
}
