import AsyncStorage from '@react-native-async-storage/async-storage';
import type { RootState } from '#/app/rootReducer';
import { startApp } from '#/app/startApp';
import { setRequestsUrl } from '#/services/http/httpClient';
import { setTransport } from '#/services/http/wire';
import { notePlace } from '#/services/navigation/rootNavigation';
import { setEnv } from '#/services/platform/appEnvironment';
import { restore } from '#/services/session/appActions';
import { dispatch, getSession, type SessionState } from '#/services/session/session';
import { getApp, oauthToken, signInUser } from '#/services/user/signIn';
import { getUserCenterInfoV2 } from '#/services/user/userCenterService';
import type { Account } from '#backoffice/area';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { fundRights } from '#backoffice/seed/privileges';

export interface AppOptions {
  /** Fields of the signed-in user. */
  user?: Partial<SessionState['user']>;
  /** Slices of the state, merged into those of a signed-in user. */
  state?: { [Key in keyof RootState]?: Partial<RootState[Key]> };
  /** The parameters of the screen. */
  params?: object;
  /** Screens that are open below. They stay mounted, so their texts are found, too. */
  below?: string[];
  backOffice?: BackOffice;
}

const demo = {
  grant_type: 'password',
  username: '13800000000',
  password: 'demo1234',
  company_id: '10001',
  login_type: 'STORE',
};

/** Signs the demo user in at the stand-in. */
async function signIn({ fundRights: authorities = fundRights }: Account): Promise<Partial<RootState>> {
  const env = await getApp('10001', 'CN');
  setEnv(env);
  setRequestsUrl(env);
  const { access_token, refresh_token } = await oauthToken(demo);
  const login = { ...getSession().login, bookCode: '10001', region: 'CN', access_token, refresh_token };
  dispatch(restore({ login }));
  const [unionUser, user] = await Promise.all([
    getUserCenterInfoV2(),
    signInUser({ bookCode: '10001', type: 1, token: access_token }),
  ]);
  const draftsOwner = `10001/${unionUser.id}`;
  return { login: { ...login, draftsOwner }, unionUser: { ...unionUser, authorities }, user };
}

/** Gives the account at the stand-in the rights of the test's user, so that it refuses other requests. */
function limit(account: Account, { user, state }: Pick<AppOptions, 'user' | 'state'>): void {
  const { authorities, zorvaneUserV2: mall } = state?.unionUser ?? {};
  // Clients have their own rights for orders.
  if (user?.privileges && !user.clientFid) account.privileges = user.privileges;
  if (authorities) account.fundRights = authorities;
  if (mall) account.mallRights = mall.versionAuthority?.authorities?.map(({ name }) => name.replace(/^.*?-/, ''));
}

/** Returns the app with an open screen, for a signed-in user and with a back office of its own. Doesn't draw it. */
export async function signedInApp(
  route: string,
  { user, state = {}, params, below = [], backOffice = createBackOffice() }: AppOptions = {},
) {
  await AsyncStorage.clear();
  setTransport(backOffice.handle);
  const app = startApp();
  await app.persistor.restored;

  const account = backOffice.world.accounts.find(({ userCode }) => userCode === demo.username)!;
  const signedIn = await signIn(account);
  limit(account, { user, state });
  const known: Record<string, object> = { ...app.store.getState(), ...signedIn, user: { ...signedIn.user, ...user } };
  const laidOver = Object.entries(state).map(([key, fields]) => [key, { ...known[key], ...(fields as object) }]);
  app.store.dispatch(restore({ ...signedIn, user: known.user, ...Object.fromEntries(laidOver) }));
  backOffice.requests.length = 0;

  notePlace({ index: below.length, routes: [...below.map((name) => ({ name })), { name: route, params }] });
  return { app, backOffice };
}
