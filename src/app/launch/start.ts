import AsyncStorage from '@react-native-async-storage/async-storage';
import { Platform } from 'react-native';
import { checkUpdate } from '#/app/launch/checkUpdate';
import { renewToken } from '#/app/launch/credentials';
import { getUserInfo } from '#/app/launch/signIn';
import { Modal } from '#/components/overlay/Modal';
import { getApp } from '#/services/commonService/signIn';
import { STORE_UPDATE_KEY } from '#/services/constants/appConstants';
import { refreshEnded } from '#/services/http/accessToken';
import { setRequestsUrl } from '#/services/http/httpClient';
import { messageOf } from '#/services/http/reply';
import { setEnv, type UserEnv } from '#/services/platform/appEnvironment';
import { hotUpdate } from '#/services/platform/hotUpdate';
import { processError } from '#/services/reporting/crashReport';
import type { Login } from '#/services/session/login';
import { getSession } from '#/services/session/session';

/** What the launch screen shows. */
export type Step = 'loading' | 'bookCode' | 'login';

/** The token call's word for a refusal without a reason; nobody is helped by reading it. */
const REFUSED_WITHOUT_REASON = '用户中心凭证获取失败';

/** Goes on from the last sign-in as far as it can without the user, and answers what to ask for next. */
export async function start(onProgress: (progress: string) => void): Promise<Step> {
  const { login } = getSession();
  if (!login.bookCode) {
    processError(new Error('本地存储为空'), '启动异常');
    return 'bookCode';
  }

  try {
    const stopsHere = await openAccountSet(await getApp(login.bookCode, login.region), onProgress);
    if (stopsHere) return 'loading';
  } catch (error) {
    Modal.error(messageOf(error));
    return 'bookCode';
  }

  if (!login.refresh_token) return 'login';
  try {
    // A renewal that is still on its way would take the token away that this sign-in uses.
    await refreshEnded();
    await postLaunch(getSession().login);
    return 'loading';
  } catch (error) {
    const message = messageOf(error);
    if (message !== REFUSED_WITHOUT_REASON) Modal.error(message);
    return 'login';
  }
}

/** Points the app at the account set's services and scripts; true when newer scripts take over from here. */
export async function openAccountSet(config: UserEnv, onProgress: (progress: string) => void): Promise<boolean> {
  setRequestsUrl(config);
  setEnv(config);
  const deploymentKey = Platform.OS === 'ios' ? config.ios : config.android;
  if (!deploymentKey) {
    hotUpdate.notifyReady();
    return false;
  }
  await AsyncStorage.setItem(STORE_UPDATE_KEY, deploymentKey);
  return checkUpdate(deploymentKey, onProgress);
}

/** Signs in with what is left of the last sign-in. */
export async function postLaunch({ refresh_token, region, bookCode, type, userCode }: Login): Promise<void> {
  const token = await renewToken(refresh_token);
  await getUserInfo({ token, region, bookCode, type, username: userCode });
}
