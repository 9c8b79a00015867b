import { intercept } from '#/services/http/accessToken';
import { onSignInAgain, request } from '#/services/http/httpClient';
import { NETWORK_FAILED } from '#/services/http/wire';
import { productionEnv, setEnv } from '#/services/platform/appEnvironment';
import { LogoutReason, logout } from '#/services/session/appActions';
import { updateLogin } from '#/services/session/login';
import { dispatch, getSession } from '#/services/session/session';
import { turnsPass } from '#test/turns';
import { answerWith, bindPlainSession, speakChinese, type WireAnswer } from '#test/wire';

const NOW = 1_700_000_000_000;
const ask = jest.fn();

/** Returns a token that expires after the given seconds. */
const tokenFor = (seconds: number) => `head.${btoa(JSON.stringify({ exp: NOW / 1000 + seconds }))}.sign`;
const renewed = { access_token: tokenFor(3600), refresh_token: 'second' };

beforeEach(() => {
  jest.spyOn(Date, 'now').mockReturnValue(NOW);
  jest.clearAllMocks();
  speakChinese();
  setEnv({ ...productionEnv, basicAuthToken: 'client', xEnvironment: 'blue' });
  intercept(request);
  onSignInAgain(ask);
  signedIn(30);
});

const signedIn = (seconds: number) =>
  bindPlainSession({ login: { access_token: 'old', refresh_token: 'first', expires: NOW + seconds * 1000 } });

/** Answers calls at once, and each renewal of the token when the test releases it. */
function holdRenewals() {
  const held: ((answer: WireAnswer | Error) => void)[] = [];
  const requests = answerWith(({ url }) => {
    if (!url.endsWith('/oauth/token')) return {};
    return new Promise((resolve, reject) => {
      held.push((answer) => (answer instanceof Error ? reject(answer) : resolve(answer)));
    });
  });
  const calls = () => requests.filter(({ url }) => !url.endsWith('/oauth/token'));
  return { held, requests, calls };
}

it('renews the token once for everybody who waits', async () => {
  const { held, requests, calls } = holdRenewals();
  const both = Promise.all([request.get('/a'), request.get('/b')]);
  await turnsPass();
  expect(requests).toHaveLength(1);
  expect(requests[0]).toMatchObject({
    url: '/user-center-v2/oauth/token',
    body: 'grant_type=refresh_token&refresh_token=first',
    headers: { Authorization: 'Basic client', 'x-environment': 'blue' },
  });

  held[0]!({ body: renewed });
  await both;
  expect(calls()).toHaveLength(2);
  for (const { headers } of calls())
    expect(headers).toMatchObject({ Authorization: `Bearer ${renewed.access_token}`, 'x-environment': 'blue' });
  expect(getSession().login).toMatchObject({ ...renewed, expires: NOW + 3600 * 1000 });
});

test.each([
  ['ends in an hour', () => signedIn(3600), {}, 'Bearer old', 'blue'],
  ['never ends', () => signedIn(-NOW / 1000), {}, 'Bearer old', 'blue'],
  ['is missing', () => bindPlainSession(), {}, null, null],
  ['is refused by the caller', () => signedIn(30), { Authorization: '' }, '', null],
])('asks for no other token when the one there %s', async (_, arrange, headers, authorization, environment) => {
  arrange();
  const { requests } = holdRenewals();
  await request.get('/a', { headers });
  expect(requests).toHaveLength(1);
  const sent = new Headers(requests[0]!.headers);
  expect([sent.get('Authorization'), sent.get('x-environment')]).toEqual([authorization, environment]);
});

describe('a renewal that fails', () => {
  const failBoth = async (answer: WireAnswer | Error) => {
    const { held, requests } = holdRenewals();
    const both = Promise.allSettled([request.get('/a'), request.get('/b')]);
    await turnsPass();
    held[0]!(answer);
    const messages = (await both).map((result) => (result as PromiseRejectedResult).reason.message);
    return { messages, held, requests };
  };

  it('fails all who waited, and whoever comes later tries anew', async () => {
    const { messages, held, requests } = await failBoth(new Error(NETWORK_FAILED));
    expect(new Set(messages).size).toBe(1);
    expect(ask).not.toHaveBeenCalled();

    const later = request.get('/c');
    await turnsPass();
    held[1]!({ body: renewed });
    await later;
    expect(requests.at(-1)!.headers.Authorization).toBe(`Bearer ${renewed.access_token}`);
  });

  test.each<[WireAnswer, number]>([
    [{ status: 400, body: { error_description: 'refresh token 已失效' } }, 1],
    [{ status: 401, body: { msg: '请重新登录' } }, 1],
    [{ body: { code: -1, msg: '请重新登录' } }, 1],
    [{ body: { code: 500, msg: '稍后再试' } }, 0],
    [{ status: 500, body: { msg: '稍后再试' } }, 0],
    [{ status: 503 }, 0],
  ])('%j: asks %s times to sign in again', async (answer, times) => {
    const { login } = getSession();
    await failBoth(answer);
    expect(ask).toHaveBeenCalledTimes(times);
    expect(getSession().login).toBe(login);
  });
});

describe('a renewal that outlives its user', () => {
  const others = { access_token: tokenFor(30), refresh_token: 'of the other company', expires: NOW + 30_000 };
  const leave = {
    'a logout': () => dispatch(logout(LogoutReason.settings)),
    'a company switch': () => {
      dispatch(updateLogin(others));
      dispatch(logout(LogoutReason.account));
    },
  };

  test.each<[keyof typeof leave, WireAnswer]>([
    ['a logout', { body: renewed }],
    ['a logout', { status: 401, body: { msg: 'x' } }],
    ['a company switch', { body: renewed }],
    ['a company switch', { status: 401, body: { msg: 'x' } }],
  ])('%s: %j changes nothing, asks nothing and sends nothing', async (left, answer) => {
    const { held, calls } = holdRenewals();
    const waiting = request.get('/a');
    await turnsPass();
    leave[left]();
    const after = getSession().login;
    held[0]!(answer);
    await expect(waiting).rejects.toThrow();
    expect(getSession().login).toBe(after);
    expect(ask).not.toHaveBeenCalled();
    expect(calls()).toEqual([]);
  });

  it('is not waited for by the next one', async () => {
    const { held, requests } = holdRenewals();
    const abandoned = request.get('/a').catch(() => 'failed');
    await turnsPass();
    leave['a company switch']();
    const next = request.get('/b');
    await turnsPass();
    expect(requests[1]!.body).toContain(encodeURIComponent(others.refresh_token));
    held[0]!({ body: renewed });
    await abandoned;
    held[1]!({ body: { access_token: 'third', refresh_token: 'third' } });
    await next;
    expect(getSession().login).toMatchObject({ access_token: 'third', refresh_token: 'third', expires: 0 });
  });

  it('still counts after a change of branch, which keeps the tokens', async () => {
    const { held } = holdRenewals();
    const waiting = request.get('/a');
    await turnsPass();
    dispatch(logout(LogoutReason.branch));
    held[0]!({ body: renewed });
    await waiting;
    expect(getSession().login).toMatchObject(renewed);
  });
});
