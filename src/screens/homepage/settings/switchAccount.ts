import AsyncStorage from '@react-native-async-storage/async-storage';
import { Platform } from 'react-native';
import { pickOption } from '#/components/picker/pickers';
import { agreesToClear } from '#/components/session/signOut';
import { getAccessToken } from '#/services/http/accessToken';
import { setRequestsUrl } from '#/services/http/httpClient';
import { STORE_UPDATE_KEY, STORE_USER_ENV } from '#/services/platform/appConstants';
import { getEnv, setEnv, type UserEnv } from '#/services/platform/appEnvironment';
import { LogoutReason, logout } from '#/services/session/appActions';
import { getAccessTokenExpires, type LastLogin, updateLogin } from '#/services/session/login';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getApp, oauthToken, thisMachine } from '#/services/user/signIn';
import { type CompanyAccount, findCurrentCompanyUsers, getUserCenterInfoV2 } from '#/services/user/userCenterService';

/** Lets the user choose one of their companies. `known` holds these if they have loaded. */
export async function pickAccount(known?: CompanyAccount[]): Promise<CompanyAccount | undefined> {
  if (known && known.length <= 1) return undefined;
  if (!(await agreesToClear($t({ defaultMessage: '切换账户会清空所有数据，是否继续' })))) return undefined;

  let accounts = known ?? [];
  const { bookCode } = getEnv();
  const chosen = await pickOption<number | string>({
    title: $t({ defaultMessage: '选择账户' }),
    value: bookCode ? { label: bookCode, value: bookCode } : undefined,
    fetch: async () => {
      accounts = known ?? (await findCurrentCompanyUsers());
      return accounts.map(({ id, company_id, company, name }) => ({
        label: `${company_id}|${company.name}-${name}`,
        value: id,
      }));
    },
  });
  return accounts.find(({ id }) => id === chosen?.value);
}

function pointTo(env: Readonly<UserEnv>): void {
  setRequestsUrl(env);
  setEnv(env);
}

/** A person's account in a company. */
type Seat = Pick<CompanyAccount, 'id' | 'company_id' | 'company_user_id' | 'user_id'>;

/** Exchanges the refresh token, which works once, for tokens of the given account. */
async function takeSeat({ id, company_id, company_user_id, user_id }: Seat, refresh_token: string) {
  const token = await oauthToken({
    grant_type: 'refresh_token',
    refresh_token,
    company_id,
    company_user_id: getEnv().environment ? company_user_id : id,
    user_id,
    ...(await thisMachine()),
  });
  const { access_token } = token;
  return { access_token, refresh_token: token.refresh_token, expires: getAccessTokenExpires(access_token) };
}

/** Returns the account set and the user for the next sign-in. */
async function identify(seat: Seat, accessToken: string): Promise<Pick<LastLogin, 'bookCode' | 'userId'>> {
  if (getEnv().environment) return { bookCode: String(seat.company_id), userId: seat.user_id };
  const { company, id } = await getUserCenterInfoV2(accessToken);
  return { bookCode: String(company.id), userId: id };
}

function currentSeat(): Seat {
  const { id, user_id, company } = getSession().unionUser;
  return { id, company_user_id: id, company_id: company.id, user_id };
}

/** Signs in to another company of the same person. After a failure the user stays in the present one. */
export async function enterAccount(account: Seat): Promise<void> {
  // A running renewal would use up the token that is exchanged here.
  await getAccessToken().catch(() => {});
  const { region, refresh_token } = getSession().login;
  if (!refresh_token) throw new Error($t({ defaultMessage: 'refresh_token不存在，请重新登录后再试' }));

  const here = getEnv();
  const there = await getApp(String(account.company_id), region);
  pointTo(there);
  let token: Awaited<ReturnType<typeof takeSeat>> | undefined;
  try {
    token = await takeSeat(account, refresh_token);
    const who = await identify(account, token.access_token);
    const deploymentKey = Platform.OS === 'ios' ? there.ios : there.android;
    if (deploymentKey) await AsyncStorage.setItem(STORE_UPDATE_KEY, deploymentKey);
    dispatch(updateLogin({ ...token, ...who, type: 1 }));
  } catch (error) {
    await goBackTo(here, token?.refresh_token).catch(console.warn);
    throw error;
  }
  dispatch(logout(LogoutReason.account));
}

async function goBackTo(env: Readonly<UserEnv>, refreshToken: string | undefined): Promise<void> {
  pointTo(env);
  await AsyncStorage.setItem(STORE_USER_ENV, JSON.stringify(env));
  // The earlier refresh token is used up, so the new one is exchanged for the previous account.
  if (refreshToken) dispatch(updateLogin(await takeSeat(currentSeat(), refreshToken)));
}
