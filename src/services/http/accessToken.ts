import { askToSignInAgain, type HttpClient } from '#/services/http/httpClient';
import { bearer, headerOf, type OutboundStep } from '#/services/http/outbound';
import { RequestError } from '#/services/http/reply';
import { serverNow } from '#/services/http/serverClock';
import { getEnv } from '#/services/platform/appEnvironment';
import { getAccessTokenExpires, type LastLogin, updateToken } from '#/services/session/login';
import { dispatch, flushState, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { oauthToken } from '#/services/user/signIn';

type AccessToken = Pick<LastLogin, 'access_token'>;

/** A token is renewed when it has less than this left, in milliseconds. */
const RENEWED_BEFORE = 60000;

/** Whether the token has to be renewed. A token without a known end counts as due. */
export const isDue = ({ expires }: Pick<LastLogin, 'expires'>): boolean => serverNow() > expires - RENEWED_BEFORE;

/** The running renewal, and the refresh token that it uses up. */
let refresh: { spent: string; token: Promise<AccessToken> } | undefined;

/** Returns the token of the signed-in user. A token that is about to end is renewed once for all waiting requests. */
export async function getAccessToken(): Promise<AccessToken | undefined> {
  const { login } = getSession();
  if (!login.access_token) return undefined;
  if (!login.expires || !isDue(login)) return login;
  // A renewal with another refresh token belongs to an earlier sign-in.
  if (refresh?.spent !== login.refresh_token) refresh = startRefresh(login.refresh_token);
  return refresh.token;
}

function startRefresh(spent: string) {
  const started = { spent, token: renew(spent) };
  const end = () => {
    if (refresh === started) refresh = undefined;
  };
  started.token.then(end, end);
  return started;
}

/** Waits for a running renewal. Its errors go to the requests that need the token. */
export const refreshEnded = async (): Promise<void> => void (await refresh?.token.catch(() => {}));

async function renew(spent: string): Promise<AccessToken> {
  // After a sign-out or a change of company the session has other tokens or none, which must stay.
  const isCurrent = () => getSession().login.refresh_token === spent;
  try {
    const token = await oauthToken({ grant_type: 'refresh_token', refresh_token: spent });
    if (!isCurrent()) throw new RequestError($t({ defaultMessage: '用户凭证已失效，请重新登录' }));
    const { access_token, refresh_token } = token;
    dispatch(updateToken({ access_token, refresh_token, expires: getAccessTokenExpires(access_token) }));
    // The used refresh token is no longer valid, so the new one is stored before the app may be closed.
    flushState().catch(console.warn);
    return token;
  } catch (error) {
    if (isCurrent() && isRefusal(error)) askToSignInAgain();
    throw error;
  }
}

/** Whether the user centre has refused the token for good. A lost network or a broken server may recover. */
function isRefusal(error: unknown): boolean {
  const { status = 0, data } = (error instanceof RequestError && error.response) || {};
  return status === 200 ? data?.code === -1 : [400, 401, 403].includes(status);
}

const addToken: OutboundStep = async (request) => {
  if (headerOf(request.headers, 'Authorization') !== undefined) return request;
  const token = await getAccessToken();
  if (!token) return request;
  const own = { Authorization: bearer(token.access_token), 'x-environment': getEnv().xEnvironment };
  return { ...request, headers: { ...request.headers, ...own } };
};

/** Adds the token of the signed-in user to the client's requests. */
export const intercept = (client: Pick<HttpClient, 'use'>): void => client.use(addToken);
