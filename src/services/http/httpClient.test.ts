import { processError } from '#/services/diagnostics/crashReport';
import { onSignInAgain, request, setRequestsUrl } from '#/services/http/httpClient';
import type { RequestError } from '#/services/http/reply';
import { signature } from '#/services/http/signature';
import { NETWORK_FAILED, NETWORK_TIMED_OUT, setTransport, type WireRequest } from '#/services/http/wire';
import { productionEnv, setEnv } from '#/services/platform/appEnvironment';
import { features } from '#/services/session/features';
import { answerWith, bindPlainSession, speakChinese } from '#test/wire';

jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn() }));
jest.mock('#/services/platform/buildConfig', () => ({
  ...jest.requireActual('#/services/platform/buildConfig'),
  REQUEST_SIGNER_KEY: 'key',
  TEST_REQUEST_SIGNER_KEY: 'test key',
}));
jest.replaceProperty(features, 'timeout', ['10001']);

const ask = jest.fn();
let requests: WireRequest[];

beforeEach(() => {
  jest.clearAllMocks();
  speakChinese();
  bindPlainSession({ user: { branchNum: 3, bookCode: '10001' }, login: { access_token: 'secret' } });
  setEnv(productionEnv);
  setRequestsUrl({ gateway: 'https://gateway' });
  onSignInAgain(ask);
  requests = answerWith(() => ({}));
});

const ofUser = { headers: { Authorization: 'Bearer secret' } };
const sent = () => requests.at(-1)!;
const failureOf = (call: Promise<unknown>) =>
  call.then(
    () => Promise.reject(new Error('the request did not fail')),
    (error: RequestError) => error,
  );

describe('headers by service', () => {
  test.each<[string, object | undefined, object | undefined, Record<string, string>, string | undefined]>([
    ['the first filled field', { branchNum: 0, branchNums: '3,5' }, undefined, {}, '3,5'],
    ['a list', { branchNums: [1, 2] }, undefined, {}, '1,2'],
    ['the body before the query', { branchNumString: '7' }, { branchNum: 9 }, {}, '7'],
    ['the query of a body without', { name: 'x' }, { branchNum: 9 }, {}, '9'],
    ['no branch', { branchNum: 0 }, { branchNums: [] }, {}, undefined],
    ['the caller, in any case', { branchNum: 4 }, undefined, { 'X-Branch-Nums': '8' }, '8'],
  ])('branches: %s', async (_, body, params, headers, expected) => {
    await request.post('/vireon-report/x', body, { params, headers } as never);
    expect(new Headers(sent().headers).get('x-branch-nums')).toBe(expected ?? null);
  });

  test.each<[string, Record<string, string>, Record<string, string | null>]>([
    ['/vireon-center/v2/x', { 'X-App-Version': 'old' }, { 'x-app-version': '1', 'x-login-branch_num': '3' }],
    ['/vireon-whs/x', {}, { 'app-platform': 'vio', 'x-app-version': null }],
    ['/vireon-whs/x', { 'App-Platform': 'other' }, { 'app-platform': 'other' }],
    ['/zorvane-server-v2/x', {}, { source: 'APP' }],
    ['/zorvane-server-v2/x', { source: 'WEB' }, { source: 'WEB' }],
    ['/vireon-wms/x', { 'book-code': 'other' }, { 'book-code': '10001' }],
    ['/user-center-v2/x', {}, { source: null, 'app-platform': null, 'book-code': null, 'x-app-version': null }],
  ])('%s', async (path, headers, expected) => {
    await request.get(path, { headers });
    const found = new Headers(sent().headers);
    expect(Object.fromEntries(Object.keys(expected).map((name) => [name, found.get(name)]))).toEqual(expected);
  });
});

describe('wholesale keys', () => {
  it('go out in snake_case and come back in camelCase, at every depth', async () => {
    requests = answerWith(() => ({
      body: { code: '0', result: [{ item_num: 1, pos_image_dtos: [{ 'image-url': 'a_b' }], '10_2': 0, '10': 0 }] },
    }));
    const when = new Date(0);
    const { data } = await request.post('/vireon-whs/x', {
      companyRoleDTOList: [{ itemNum: 1, when, note: 'itemNum' }],
      orderDetailCheckDTOS: null,
      ABTest: true,
    });
    expect(JSON.parse(sent().body as string)).toEqual({
      company_role_dtolist: [{ item_num: 1, when: when.toISOString(), note: 'itemNum' }],
      order_detail_check_dtos: null,
      a_b_test: true,
    });
    expect(data.result).toEqual([{ itemNum: 1, posImageDTOS: [{ imageUrl: 'a_b' }], '102': 0, '10': 0 }]);
  });

  it('of a query are converted too, and its lists repeat their key', async () => {
    await request.get('/vireon-whs/x', {
      params: { itemNums: [1, 2], clientName: '张 三', left: undefined, none: null },
    });
    expect(sent().url).toBe(
      'https://gateway/vireon-whs/x?item_nums%5B%5D=1&item_nums%5B%5D=2&client_name=%E5%BC%A0%20%E4%B8%89&none=',
    );
  });

  it('are nobody else’s business', async () => {
    requests = answerWith(() => ({ body: { code: 0, result: { item_num: 1 } } }));
    const { data } = await request.post('/vireon-center/v2/x', { itemNum: 1 });
    expect(sent().body).toBe('{"itemNum":1}');
    expect(data.result).toEqual({ item_num: 1 });
  });
});

test('what a caller has escaped in a path is not escaped again', async () => {
  await request.get(`/x/张 三/${encodeURIComponent('a/b 100%')}`);
  expect(sent().url).toBe('https://gateway/x/%E5%BC%A0%20%E4%B8%89/a%2Fb%20100%25');
});

describe('bodies', () => {
  const FORM = 'application/x-www-form-urlencoded';
  const body = { ids: [1, 2], page: { size: 5 } };

  test.each<[string, string, unknown, string | undefined, string | null, string]>([
    ['a report', '/vireon-report/cloud/v2/report/api/x', body, undefined, FORM, 'ids=1&ids=2&page%5Bsize%5D=5'],
    ['a new report', '/vireon-report/cloud/v2/report/newApi/x', body, undefined, FORM, 'ids=1&ids=2&page%5Bsize%5D=5'],
    ['the stock query', '/vireon-report/queryInventory', body, undefined, FORM, 'ids=1&ids=2&page%5Bsize%5D=5'],
    ['a longer path', '/vireon-report/queryInventoryAll', body, undefined, 'application/json', JSON.stringify(body)],
    ['a form asked for', '/x', body, FORM, FORM, 'ids%5B0%5D=1&ids%5B1%5D=2&page%5Bsize%5D=5'],
    ['a record', '/x', body, undefined, 'application/json', JSON.stringify(body)],
    ['a list', '/x', [1], undefined, 'application/json', '[1]'],
    ['a text', '/x', 'a=b', undefined, null, 'a=b'],
    ['a text of a named type', '/x', '<a/>', 'text/xml', 'text/xml', '<a/>'],
  ])('%s', async (_, path, given, type, expectedType, expected) => {
    await request.post(path, given, { headers: type ? { 'Content-Type': type } : {} });
    expect(sent().body).toBe(expected);
    expect(new Headers(sent().headers).get('content-type')).toBe(expectedType);
  });

  it('of several parts name their type themselves', async () => {
    const parts = new FormData();
    await request.post('/x', parts, { headers: { 'content-type': 'multipart/form-data' } });
    expect(sent().body).toBe(parts);
    expect(new Headers(sent().headers).has('content-type')).toBe(false);
  });
});

test.each<[string, string, number | undefined, number | undefined]>([
  ['10001', '/vireon-center/v2/basic/find', undefined, 10000],
  ['10001', '/vireon-center/v2/basic/find', 30000, 30000],
  ['10001', '/vireon-center/v2/chain/order/saveOrUpdate', undefined, undefined],
  ['10001', '/vireon-center/v2/basic/login', undefined, undefined],
  ['10002', '/vireon-center/v2/basic/find', undefined, undefined],
])('account set %s, %s, asked for %s: gives up after %s', async (bookCode, path, timeout, expected) => {
  setEnv({ ...productionEnv, bookCode });
  await request.get(path, { timeout });
  expect(sent().timeout).toBe(expected);
});

test.each([
  [false, 'key'],
  [true, 'test key'],
])('addresses are escaped and requests signed (development: %s)', async (isDev, key) => {
  setEnv({ ...productionEnv, isDev });
  await request.get('/x/单据/50%', { headers: { 'X-Sign': 'forged' } });
  expect(sent().url).toBe('https://gateway/x/%E5%8D%95%E6%8D%AE/50%25');
  const headers = new Headers(sent().headers);
  const signed = signature(headers.get('x-sign-timestamp')!, headers.get('x-sign-nonce')!, key);
  expect(headers.get('x-sign')).toBe(signed);
});

describe('the envelope', () => {
  test.each([{ code: 0 }, { code: '0' }, { code: '' }, { code: null }])('%j passes', async (body) => {
    answerWith(() => ({ body }));
    await expect(request.get('/x')).resolves.toMatchObject({ status: 200, data: body });
  });

  test.each([
    [{ code: 20023, msg: '账号停用', message: 'x' }, '账号停用'],
    [{ code: '5', msg: '', message: '库存不足' }, '库存不足'],
    [{ msg: '没有代码' }, '没有代码'],
    [{ code: 1, msg: '缺货<br>停用<br/>缺货 <br>' }, '缺货\n停用'],
    [{ code: 1, msg: null, message: null }, '请求失败，请稍后再试（状态码1）'],
    [
      { code: 1, msg: 'java.sql.SQLException: null\n\tat com.x.Dao.find(Dao.java:12)' },
      '请求失败，请稍后再试（状态码1）',
    ],
    [{ code: 1, msg: 'com.x.StockException: 库存不足' }, 'com.x.StockException: 库存不足'],
    ['busy', '服务端返回的内容无法识别'],
    ['<html>', '网络连接异常，请检查网络'],
  ])('%j fails', async (body, message) => {
    answerWith(() => ({ body }));
    const error = await failureOf(request.get('/x'));
    expect(error.message).toBe(message);
    expect(error.response?.data).toEqual(body);
    expect(ask).not.toHaveBeenCalled();
  });

  it('of a user who is no longer known asks to sign in again, in the server’s words', async () => {
    answerWith(() => ({ body: { code: 1, msg: '用户信息已失效，请登录' } }));
    await failureOf(request.get('/x', ofUser));
    answerWith(() => ({ body: { code: 1, message: '用户信息已失效' } }));
    await failureOf(request.get('/x', ofUser));
    expect(ask.mock.calls).toEqual([['用户信息已失效，请登录'], ['用户凭证已失效，请重新登录']]);
  });

  it('is not asked of token replies, unless they say -1', async () => {
    answerWith(() => ({ body: { access_token: 'a' } }));
    await expect(request.post('/id-server/oauth/token')).resolves.toMatchObject({ data: { access_token: 'a' } });
    answerWith(() => ({ body: { code: -1, msg: '密码错误' } }));
    expect((await failureOf(request.post('/id-server/oauth/token'))).message).toBe('密码错误');
  });
});

describe('error words', () => {
  test.each([
    [403, {}, '您没有权限操作'],
    [403, { msg: '门店已闭店' }, '门店已闭店'],
    [503, { msg: 'x' }, '抱歉，服务端暂时无法响应您的请求。请稍后重新打开APP再试下(code 503)。'],
    [500, { msg: '单据不存在' }, '单据不存在'],
    [502, '<html>', '请求失败，请稍后再试（状态码502）'],
    [413, '<html>', '提交的内容过大，请减少后再试'],
    [404, {}, '请求失败，状态码404'],
    // Counted as an answer, this reply would let a document be made twice.
    [500, { code: 500, msg: null }, '请求失败，请稍后再试（状态码500）'],
  ])('%s %j', async (status, body, message) => {
    answerWith(() => ({ status, body }));
    const error = await failureOf(request.get('/x'));
    expect(error).toMatchObject({ message, response: { status } });
  });

  test.each([NETWORK_FAILED, NETWORK_TIMED_OUT])('%s', async (message) => {
    setTransport(() => Promise.reject(new Error(message)));
    expect(await failureOf(request.get('/x'))).toMatchObject({
      message: '网络连接异常，请检查网络',
      response: undefined,
    });
  });

  it('401 asks to sign in again, and reports no more than the address', async () => {
    answerWith(() => ({ status: 401, body: {} }));
    await failureOf(request.post('/x', { password: 'secret' }, ofUser));
    expect(ask).toHaveBeenCalledWith('用户凭证已失效，请重新登录');
    const [, title, context] = jest.mocked(processError).mock.calls[0]!;
    expect(title).toBe('401 unauthorized');
    expect(context).toEqual({ time: expect.any(Number), method: 'POST', baseURL: 'https://gateway', url: '/x' });
  });

  test.each([
    ['a user who has left', { Authorization: 'Bearer of another' }],
    ['nobody', { Authorization: '' }],
  ])('a late refusal of %s leaves the signed-in user alone', async (_, headers) => {
    for (const answer of [{ status: 401 }, { body: { code: 1, msg: '用户信息已失效' } }]) {
      answerWith(() => answer);
      await failureOf(request.get('/x', { headers }));
    }
    expect(ask).not.toHaveBeenCalled();
  });
});
