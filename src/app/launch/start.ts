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

/** The content of the launch screen. */
export type LaunchStep = 'loading' | 'bookCode' | 'login';

/** The text of the token call for a refusal without a reason, which isn't shown to users. */
const REFUSED_WITHOUT_REASON = '用户中心凭证获取失败';

/** Continues the last sign-in as far as possible, and returns the next step for the user. */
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
    // A running renewal would invalidate the token of this sign-in.
    await refreshEnded();
    await postLaunch(getSession().login);
    return 'loading';
  } catch (error) {
    const message = messageOf(error);
    if (message !== REFUSED_WITHOUT_REASON) Modal.error(message);
    return 'login';
  }
}

/** Sets the addresses of the account set, and loads newer scripts. Returns true if the launch must stop for them. */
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
 * Signs in with the stored tokens. A refresh token works once, and is lost if the page is closed before the reply, so
 * it is only used when the access token is due or refused.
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
