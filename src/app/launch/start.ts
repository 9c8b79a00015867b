import AsyncStorage from '@react-native-async-storage/async-storage';
import { Platform } from 'react-native';
import { fetchScreen } from '#/app/fetchAhead';
import { checkUpdate } from '#/app/launch/checkUpdate';
import { renewToken } from '#/app/launch/credentials';
import { homeOf, type SignInRequest, signInWithToken } from '#/app/launch/signIn';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { processError } from '#/services/diagnostics/crashReport';
import { isDue, refreshEnded } from '#/services/http/accessToken';
import { setRequestsUrl } from '#/services/http/httpClient';
import { isTokenRefused, messageOf } from '#/services/http/reply';
import { STORE_UPDATE_KEY } from '#/services/platform/appConstants';
import { setEnv, type UserEnv } from '#/services/platform/appEnvironment';
import { hotUpdate } from '#/services/platform/hotUpdate';
import type { LastLogin } from '#/services/session/login';
import { getSession } from '#/services/session/session';
import { getApp } from '#/services/user/signIn';

/** What the launch screen shows. */
export type LaunchStep = 'loading' | 'bookCode' | 'login';

/** The token call's word for a refusal without a reason; nobody is helped by reading it. */
const REFUSED_WITHOUT_REASON = '用户中心凭证获取失败';

/** Goes on from the last sign-in as far as it can without the user, and answers what to ask for next. */
export async function start(onProgress: (progress: string) => void): Promise<LaunchStep> {
  const { login } = getSession();
  if (!login.bookCode) {
    processError(new Error('本地存储为空'), '启动异常');
    return 'bookCode';
  }

  if (login.refresh_token) fetchScreen(homeOf(login.type));
  try {
    const stopsHere = await openAccountSet(await getApp(login.bookCode, login.region), onProgress);
    if (stopsHere) return 'loading';
  } catch (error) {
    tellFailure(error);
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
  await AsyncStorage.setItem(STORE_UPDATE_KEY, deploymentKey).catch(console.warn);
  return checkUpdate(deploymentKey, onProgress);
}

/**
 * Signs in with what is left of the last sign-in. A refresh token serves once, and is lost when the page is closed
 * before the reply, so it is spent only when the access token is due or refused.
 */
async function postLaunch(login: LastLogin): Promise<void> {
  const { region, bookCode, type, userCode: username } = login;
  const enter = (token: SignInRequest['token']) => signInWithToken({ token, region, bookCode, type, username });
  if (login.access_token && !isDue(login)) {
    try {
      return await enter(login);
    } catch (error) {
      if (!isTokenRefused(error)) throw error;
    }
  }
  await enter(await renewToken(login.refresh_token));
}
