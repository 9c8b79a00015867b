import AsyncStorage from '@react-native-async-storage/async-storage';
import { dropDrafts } from '#/app/rootReducer';
import { STOCK_TAKING_DRAFTS } from '#/services/constants/appConstants';
import { processError } from '#/services/reporting/crashReport';
import { clearLocks } from '#/services/session/lockOrder';
import { updateLogin } from '#/services/session/login';
import { dispatch, getSession } from '#/services/session/session';

/**
 * Says who has signed in, as "bookCode/userId". True when the unfinished documents on this device are theirs;
 * those of anybody else are dropped, with the stock counts and the locks on what was open.
 */
export async function claimDrafts(owner: string): Promise<boolean> {
  const { draftsOwner } = getSession().login;
  if (draftsOwner === owner) return true;
  if (draftsOwner) {
    dispatch(dropDrafts());
    dispatch(clearLocks());
    await AsyncStorage.removeItem(STOCK_TAKING_DRAFTS).catch((error) => processError(error, '盘点草稿清除异常'));
  }
  dispatch(updateLogin({ draftsOwner: owner }));
  return !draftsOwner;
}
