import AsyncStorage from '@react-native-async-storage/async-storage';
import { fetchScreen } from '#/app/fetchAhead';
import { afterLogin } from '#/app/launch/afterLogin';
import { setUpStoreUser } from '#/app/launch/setUpStoreUser';
import { claimDevice } from '#/app/personalData';
import { initPush } from '#/app/push';
import { renewApp } from '#/app/registry';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { processError, sentryInit, setLogContext } from '#/services/diagnostics/crashReport';
import { errorCode, isUnanswered, messageOf } from '#/services/http/reply';
import { readZorvaneUserV2 } from '#/services/mall/zorvaneUserService';
import { replace } from '#/services/navigation/rootNavigation';
import { APP_TYPE_VIO, APP_TYPE_ZOR2, STORE_USERINFO, WHOLESALE_USER } from '#/services/platform/appConstants';
import { getEnv, setBookScopeId } from '#/services/platform/appEnvironment';
import { login as signedIn } from '#/services/session/appActions';
import { getAccessTokenExpires, type LastLogin, updateLogin } from '#/services/session/login';
import { dispatch, flushState } from '#/services/session/session';
import { keepsShops, type MallUser, setUnionUser, type UnionUser } from '#/services/session/unionUser';
import { setUser, type User, userSlice } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { signInUser } from '#/services/user/signIn';
import { getUserCenterInfoV2 } from '#/services/user/userCenterService';

export interface SignInRequest {
  /** The tokens from the user centre. */
  token: { access_token: string; refresh_token: string };
  region: string;
  bookCode: string;
  type: LastLogin['type'] | 'supplier';
  /** The login name, offered again next time. */
  username: string;
}

/** The user's records in the two systems; one of them may be missing. */
interface Identities {
  vio?: User;
  union?: UnionUser;
}

/** Returns the home screen of a user. */
export const homeOf = (type: LastLogin['type']) => (type === 2 ? 'dealer/home' : 'homepage/index');

/** Signs in with a token of the user centre, and opens the home screen. */
export async function signInWithToken({ token, region, bookCode, type, username }: SignInRequest): Promise<void> {
  if (type === 'supplier') throw new Error($t({ defaultMessage: '供应商用户请使用供应商平台APP' }));

  const { access_token, refresh_token } = token;
  const expires = getAccessTokenExpires(access_token);
  dispatch(updateLogin({ region, bookCode, type, userCode: username, access_token, refresh_token, expires }));
  // The credentials behind the tokens may be used up, so the tokens are stored before the app may be closed.
  flushState().catch(console.warn);
  initPush();
  fetchScreen(homeOf(type));
  if (type === 2) loadClientSetUp().catch(console.warn);

  const identity = await getUserCenterInfoV2();
  const [vio, mall] = await Promise.all([
    keepsShops(identity) ? signInToBackOffice(bookCode, type, access_token) : undefined,
    identity.app_types.includes(APP_TYPE_ZOR2) ? readZorvaneUserV2() : undefined,
  ]);
  const union = withSystems(identity, vio, mall);

  await recognise(bookCode, union);
  try {
    await enterAsUser({ vio, union });
  } catch (error) {
    const { basicAuthToken: _secret, ...environment } = getEnv();
    processError(error, '获取用户信息异常', environment);
    throw error;
  }

  sentryInit();
  void afterLogin();
  replace(homeOf(type));
}

/**
 * Refusals of the back office that are handled in the same way for all users: "final" ends the sign-in, "told" shows
 * the reason.
 */
const REFUSALS: Record<number, 'final' | 'told'> = { 20023: 'final', 10013: 'final', 20030: 'told' };

/** Returns the user of the back office. Store users can continue without it, wholesale clients can't. */
async function signInToBackOffice(bookCode: string, type: LastLogin['type'], token: string): Promise<User | undefined> {
  try {
    return await signInUser({ bookCode, type, token });
  } catch (error) {
    const refusal = REFUSALS[errorCode(error)];
    if (refusal === 'final') throw error;
    const message = messageOf(error);
    if (refusal === 'told') Modal.error(message);
    if (type === 1) {
      // Without this the missing shops would look like missing rights.
      if (isUnanswered(error)) Modal.error($t({ defaultMessage: '登录异常：{message}' }, { message }));
      console.warn(error);
      return undefined;
    }
    Toast.fail($t({ defaultMessage: '登录异常：{message}' }, { message }));
    processError(new Error(`vio登录异常: ${message}`), '登录异常');
    throw error;
  }
}

const withSystems = (identity: UnionUser, vio: User | undefined, mall: MallUser | undefined): UnionUser => {
  const usable = vio ? identity.app_types : identity.app_types.filter((appType) => appType !== APP_TYPE_VIO);
  return { ...identity, app_types: [...new Set(usable)], zorvaneUserV2: mall };
};

/** Stores the user's id, also for crash reports, and removes the data of another user from the device. */
async function recognise(bookCode: string, { id, fullname, company }: UnionUser): Promise<void> {
  const userId = String(id);
  setLogContext({ id: userId, username: fullname, bookCode: company?.id, bookName: company?.name });
  dispatch(updateLogin({ userId }));
  await claimDevice(`${bookCode}/${userId}`);
}

/** Only clients have a cart, so browsers don't load this module at the start. */
const loadClientSetUp = () => import('#/app/launch/setUpWholesaleClient');

let isMissing = false;

/** The module may be missing on the server after an update, so a second failure reloads an old page. */
const clientSetUp = () =>
  loadClientSetUp().catch((error) => {
    if (isMissing) void renewApp();
    isMissing = true;
    throw error;
  });

/** Fills the store for the user, and stores the user and the branch on the device. */
async function enterAsUser({ vio, union }: Identities): Promise<void> {
  let seat: Pick<User, 'branchNum' | 'userId' | 'appUserDepartment'> = {
    branchNum: 0,
    userId: '',
    appUserDepartment: '',
  };
  if (union) dispatch(setUnionUser(union));
  if (vio) {
    setBookScopeId(vio.bookScopeId);
    if (vio.userType === WHOLESALE_USER) {
      const { setUpWholesaleClient } = await clientSetUp();
      await setUpWholesaleClient(vio, union);
    } else {
      await setUpStoreUser(vio, union);
      seat = vio;
    }
    dispatch(signedIn());
  } else {
    // After lost credentials the store still holds the last user, with another branch and other rights.
    dispatch(setUser(userSlice.initialState));
  }
  const { branchNum, userId, appUserDepartment } = seat;
  const record = { branchNum, userId, userPhone: union?.simple_user?.phone ?? '', appUserDepartment };
  AsyncStorage.setItem(STORE_USERINFO, JSON.stringify(record)).catch(console.warn);
}
