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

/** Keys of the device, which stay for all users. */
const OF_DEVICE = [STORE_UPDATE_KEY, STORE_USER_ENV, STORE_UNIQUE_ID, IS_DB_UPDATED];

/** Removes the data that screens have stored for the user. The records of slices follow the state. */
export async function removePersonalKeys(kept: string[] = []): Promise<void> {
  const keys = await AsyncStorage.getAllKeys();
  const isKept = (key: string) => [...OF_DEVICE, ...kept].some((one) => one === key || isPartOf(one, key));
  await AsyncStorage.multiRemove(keys.filter((key) => !isKept(key) && !isStateKey(key)));
  await forgetPayerCard();
}

/**
 * Sets the signed-in user as the owner of the device's data, as "bookCode/userId". The data of another or unknown user
 * is removed, as an expired sign-in leaves it behind.
 */
export async function claimDevice(owner: string): Promise<void> {
  if (getSession().login.draftsOwner === owner) return;
  // Notices for the last user would still arrive if the sign-in expired, or was ended without a network.
  void endPush();
  dispatch(forgetPerson());
  // Only offline counts need the database, and their next steps wait until it is empty.
  void clearGoods().catch((error) => processError(error, '商品档案清除异常'));
  await removePersonalKeys().catch((error) => processError(error, '本地数据清除异常'));
  dispatch(updateLogin({ draftsOwner: owner }));
}
