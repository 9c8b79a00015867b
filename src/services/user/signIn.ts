import AsyncStorage from '@react-native-async-storage/async-storage';
import { processError } from '#/services/diagnostics/crashReport';
import { backOffice } from '#/services/http/calls';
import { encodeForm } from '#/services/http/formEncoding';
import { request } from '#/services/http/httpClient';
import { networkWords } from '#/services/http/inbound';
import { messageOf, type Reply, RequestError, unreadable } from '#/services/http/reply';
import { sendSigned, serverNow } from '#/services/http/serverClock';
import { nonce, signature } from '#/services/http/signature';
import { START_PATIENCE } from '#/services/http/timeLimit';
import { STORE_USER_ENV, WHOLESALE_USER } from '#/services/platform/appConstants';
import { getEnv, productionEnv, type UserEnv } from '#/services/platform/appEnvironment';
import {
  appManifest,
  DESK_BASE_URL,
  deskCallerCode,
  IS_DEV,
  PRAVEL_GATEWAY,
  requestSecret,
} from '#/services/platform/buildConfig';
import { deviceRecord, getUniqueId } from '#/services/platform/device';
import { parsed, readStored } from '#/services/platform/readStored';
import type { LastLogin } from '#/services/session/login';
import type { User } from '#/services/session/user';
import { $t } from '#/services/text/intl';

interface ServiceDesk {
  baseURL: string;
  /** Region code, such as "CN". */
  code: string;
  name: string;
}

/** The service desks by region, in the order they are offered. */
export const getDeskServerInfo = (): ServiceDesk[] =>
  DESK_BASE_URL.split('|').map((entry) => {
    const [baseURL = '', code = '', name = ''] = entry.split(',');
    return { baseURL, code, name };
  });

// The account set's configuration

interface BookConfigReply {
  code: number | string;
  msg?: string;
  data: {
    systemBookProxy: {
      centerId?: number | string;
      bookProxyAppAndroidKey?: string;
      bookProxyAppIosKey?: string;
      bookProxyPravelGatewayUrl?: string;
      /** "IDSERVER" for account sets whose users sign in at the identity server. */
      bookProxyMnsServer?: string;
      bookProxyDeployEnvironment?: string;
    };
    userCenterSources?: {
      userCenterType: string;
      userCenterServerUrl?: string;
      userCenterAppid: string;
      userCenterSecret: string;
    }[];
  };
}

/** After these milliseconds without an answer the app starts with the stored configuration. */
const DESK_PATIENCE = 5000;

/** The service desk has refused the account set, so an older configuration isn't used. */
class NoSuchConfig extends Error {}

/** Returns the addresses of the account set's services. If the service desk is unreachable, the last answer is used. */
export async function getApp(bookCode: string, region: string): Promise<UserEnv> {
  const desks = getDeskServerInfo();
  const desk = desks.find(({ code }) => code === region) ?? desks[0]!;
  const stored = await readStored<UserEnv>(STORE_USER_ENV);
  const last = stored?.bookCode === bookCode ? stored : undefined;
  let env: UserEnv = { ...productionEnv, bookCode, gateway: PRAVEL_GATEWAY, isDev: IS_DEV === 'yes' };
  try {
    env = applyConfig(env, await askServiceDesk(desk, bookCode, last && DESK_PATIENCE), desk.name);
  } catch (error) {
    if (error instanceof NoSuchConfig) throw error;
    processError(error, '派单异常');
    if (!last) throw new Error(networkWords(error as Error) ?? (error as Error).message);
    env = { ...env, ...last };
  }
  await AsyncStorage.setItem(STORE_USER_ENV, JSON.stringify(env)).catch(console.warn);
  return env;
}

async function askServiceDesk(
  { baseURL }: ServiceDesk,
  bookCode: string,
  timeout: number | undefined,
): Promise<BookConfigReply> {
  const { status, text } = await sendSigned(() => ({
    method: 'GET',
    url: `${baseURL}/out/apiBookProxyOut/getBookConfig/${encodeURIComponent(bookCode)}`,
    headers: getCommonRequestHeader({ bookCode: deskCallerCode, secret: requestSecret }),
    timeout,
  }));
  if (status !== 200) throw new Error($t({ defaultMessage: '派单接口异常：状态码{status}' }, { status }));
  const reply = parsed<BookConfigReply>(text);
  if (reply?.code === undefined || (Number(reply.code) === 0 && !reply.data?.systemBookProxy))
    throw new Error($t({ defaultMessage: '派单接口异常：返回内容无法识别' }));
  return reply;
}

function getCommonRequestHeader({ bookCode, secret }: { bookCode: string; secret: string }) {
  const timestamp = String(serverNow());
  const once = nonce();
  return {
    'x-book-code': bookCode,
    'x-timestamp': timestamp,
    'x-nonce': once,
    'x-signature': signature(bookCode, timestamp, once, secret),
  };
}

function applyConfig(env: UserEnv, { code, msg = '', data }: BookConfigReply, region: string): UserEnv {
  if (Number(code) !== 0)
    throw new NoSuchConfig($t({ defaultMessage: '获取配置信息失败：{msg}，所选区域{region}' }, { msg, region }));
  const { systemBookProxy: proxy, userCenterSources } = data;
  const { bookCode } = env;
  if (!proxy.centerId)
    throw new NoSuchConfig(
      $t({ defaultMessage: '获取配置信息失败：账套号{bookCode}错误，所选区域{region}' }, { bookCode, region }),
    );
  if (!proxy.bookProxyPravelGatewayUrl)
    throw new NoSuchConfig($t({ defaultMessage: '获取配置信息失败：未配置网关地址，所选区域{region}' }, { region }));

  const gateway = proxy.bookProxyPravelGatewayUrl.replace(/\/+$/, '');
  const client = userCenterSources?.find(({ userCenterType }) => userCenterType === 'BROWSER');
  return {
    ...env,
    gateway,
    host: `${gateway}/vireon-center/v2`,
    userCenterHost: `${gateway}/user-center-v2`,
    basicAuthToken: client ? base64(`${client.userCenterAppid}:${client.userCenterSecret}`) : env.basicAuthToken,
    android: proxy.bookProxyAppAndroidKey || env.android,
    ios: proxy.bookProxyAppIosKey || env.ios,
    environment: proxy.bookProxyMnsServer === 'IDSERVER',
    xEnvironment: proxy.bookProxyDeployEnvironment || env.xEnvironment,
  };
}

const base64 = (text: string) =>
  btoa(encodeURIComponent(text).replace(/%(..)/g, (_, hex) => String.fromCharCode(Number.parseInt(hex, 16))));

// Tokens of the user centre

/** The name of this device at the user centre. */
export const thisMachine = async () => ({
  machine_terminal: await getUniqueId(),
  machine_software: 'Tamblo零售',
});

export interface TokenReply {
  access_token: string;
  refresh_token: string;
  /** Set instead of tokens: the account has a second factor, and this id names the attempt. */
  mfa_id?: string;
  /** The phone that receives the code of the second factor. */
  phone?: string;
}

/**
 * Exchanges a grant for tokens: typed credentials, or the refresh token of the last sign-in. The reply to a renewal may
 * lack the refresh token, which then stays valid.
 */
export async function oauthToken(grant: Record<string, string | number>): Promise<TokenReply> {
  const { environment, basicAuthToken, xEnvironment } = getEnv();
  const path = environment ? '/id-server/oauth/token' : '/user-center-v2/oauth/token';
  const headers = {
    Authorization: `Basic ${basicAuthToken}`,
    'Content-Type': 'application/x-www-form-urlencoded',
    ...(!environment && { 'x-environment': xEnvironment }),
  };
  try {
    const reply = await request.post<TokenReply>(path, encodeForm(grant, 'indexed'), {
      headers,
      timeout: START_PATIENCE,
    });
    if (!reply.data?.access_token && !reply.data?.mfa_id)
      throw new RequestError(unreadable(), reply as unknown as Reply);
    return { ...reply.data, refresh_token: reply.data.refresh_token || String(grant.refresh_token ?? '') };
  } catch (error) {
    throw worded(error, path);
  }
}

/** Returns the error for missing tokens, with the text of the user centre if it has sent one. */
function worded(error: unknown, path: string): RequestError {
  const response = error instanceof RequestError ? error.response : undefined;
  // The launch screen shows this text to users.
  if (!response) return new RequestError(networkWords(error as Error) ?? messageOf(error));
  const { status, data } = response;
  const { msg, message, error_description } = (data ?? {}) as Record<string, string | undefined>;
  const said = msg || message || error_description;
  if (!said)
    processError(error, '凭证获取失败', {
      status,
      baseURL: getEnv().gateway,
      path,
      reply: data,
      message: messageOf(error),
    });
  // The launch screen compares this text.
  return new RequestError(said || '用户中心凭证获取失败', response);
}

// The user of the back office

interface SignIn {
  bookCode: string;
  type: LastLogin['type'];
  /** The access token. */
  token: string;
}

const vio = backOffice('/vireon-center/v2', 'content');
const wholesale = backOffice('/vireon-whs/quorix.whs.app', 'result');

/** The device and the app that sign in. */
interface AppInfo {
  appScreen: string;
  appSoftware?: string;
  appSystemVersion: string;
  appTerminal: string;
  appType: string;
  appVersion?: string;
  appMachineName: string;
}
/** With the time in seconds. */
type SignInForm = SignIn & { appInfo: AppInfo; timestamp: number };
/** Defaults for users without regions, branches, rights or roles, and for branches without parameters. */
const NONE = { privileges: [], regions: [], branchs: [], systemRoles: [], branchParamMap: {} };
const signInAsStaff = vio.post<User, SignInForm>('/basic/login', { defaults: NONE });
const signInAsClient = wholesale.post<User, SignInForm>('.login', { defaults: NONE });

export async function signInUser(form: SignIn): Promise<User> {
  const { name, model, system, screen } = deviceRecord();
  const appInfo = {
    appScreen: screen,
    appSoftware: appManifest.name,
    appSystemVersion: system,
    appTerminal: await getUniqueId(),
    appType: model,
    appVersion: appManifest.dist,
    appMachineName: name,
  };
  const signIn = form.type === 2 ? signInAsClient : signInAsStaff;
  const user = await signIn({ ...form, appInfo, timestamp: Math.round(serverNow() / 1000) });
  const delivered = user.privileges;
  const known = user.userType === WHOLESALE_USER ? asWholesaleClient(user) : user;
  return { ...known, privileges: createPrivileges(known.privileges, known.branchModule), oriPrivileges: delivered };
}

/** Rights of clients have the names of the wholesale service. These add the names that the screens ask for. */
const IMPLIED_RIGHTS: { held: string[]; means: string[] }[] = [
  { held: ['批发销售价查看'], means: ['订货价查询', '销售价查询'] },
  { held: ['售后申请编辑', '售后申请审核'], means: ['售后申请'] },
  { held: ['中止编辑'], means: ['批发订单中止'] },
  { held: ['账户余额查看'], means: ['查看账户余额'] },
];

function asWholesaleClient(user: User): User {
  const { clientFid, clientParentFid, privileges } = user;
  const implied = IMPLIED_RIGHTS.filter(({ held }) => held.some((name) => privileges.includes(name)));
  return {
    ...user,
    branchModule: '仓库管理,批发管理,Palvora',
    mainClientFid: clientParentFid ? undefined : clientFid,
    storedClientFid: clientFid,
    privileges: [...privileges, ...implied.flatMap(({ means }) => means), '库存查询'],
  };
}

/**
 * Returns the rights in effect at a branch. The back office only delivers rights that the branch's modules allow, so
 * none is removed here.
 */
export const createPrivileges = (names: string[] = [], _branchModule?: string): string[] => [...new Set(names)];
