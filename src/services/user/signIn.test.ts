import AsyncStorage from '@react-native-async-storage/async-storage';
import { processError } from '#/services/diagnostics/crashReport';
import { signature } from '#/services/http/signature';
import { NETWORK_FAILED } from '#/services/http/wire';
import { STORE_USER_ENV, WHOLESALE_USER } from '#/services/platform/appConstants';
import { productionEnv, setEnv } from '#/services/platform/appEnvironment';
import { getApp, oauthToken, signInUser } from '#/services/user/signIn';
import { answerWith, bindPlainSession, speakChinese } from '#test/wire';

jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn() }));
jest.mock('#/services/platform/buildConfig', () => ({
  ...jest.requireActual('#/services/platform/buildConfig'),
  DESK_BASE_URL: 'https://cn,CN,中国|https://sg,SG,新加坡',
  deskCallerCode: '77',
  requestSecret: '0a-1b',
}));

beforeEach(async () => {
  jest.clearAllMocks();
  await AsyncStorage.clear();
  speakChinese();
  bindPlainSession();
  setEnv(productionEnv);
});

describe('getApp', () => {
  const proxy = { centerId: 1, bookProxyPravelGatewayUrl: 'https://gateway/' };
  const config = (more: object = {}, userCenterSources?: object[]) => ({
    body: { code: '0', data: { systemBookProxy: { ...proxy, ...more }, userCenterSources } },
  });

  it('asks the desk of the region with a signed request', async () => {
    const requests = answerWith(() => config());
    await getApp('10001', 'SG');
    await getApp('10001', 'nowhere');
    expect(requests.map(({ url }) => url)).toEqual([
      'https://sg/out/apiBookProxyOut/getBookConfig/10001',
      'https://cn/out/apiBookProxyOut/getBookConfig/10001',
    ]);
    // Only a device that has an earlier answer can go on without the desk.
    expect(requests.map(({ timeout }) => timeout)).toEqual([undefined, 5000]);
    const { headers } = requests[0]!;
    expect(headers).toEqual({
      'x-book-code': '77',
      'x-timestamp': expect.stringMatching(/^\d{13}$/),
      'x-nonce': expect.stringMatching(/^[0-9a-f]{1,8}$/),
      'x-signature': signature('77', headers['x-timestamp']!, headers['x-nonce']!, '0a-1b'),
    });
    expect(headers['x-signature']).toMatch(/^[0-9A-F]{32}$/);
  });

  it('makes the environment from the configuration', async () => {
    answerWith(() => config());
    expect(await getApp('10001', 'CN')).toEqual({
      ...productionEnv,
      bookCode: '10001',
      gateway: 'https://gateway',
      host: 'https://gateway/vireon-center/v2',
      userCenterHost: 'https://gateway/user-center-v2',
      isDev: false,
    });

    const keys = { bookProxyAppAndroidKey: 'a', bookProxyAppIosKey: '', bookProxyDeployEnvironment: 'blue' };
    const sources = [
      { userCenterType: 'OTHER', userCenterAppid: 'x', userCenterSecret: 'x' },
      { userCenterType: 'BROWSER', userCenterAppid: '应用', userCenterSecret: 'b' },
    ];
    answerWith(() => config({ ...keys, bookProxyMnsServer: 'IDSERVER' }, sources));
    expect(await getApp('10001', 'CN')).toMatchObject({
      android: 'a',
      ios: productionEnv.ios,
      xEnvironment: 'blue',
      environment: true,
      basicAuthToken: Buffer.from('应用:b').toString('base64'),
    });
  });

  test.each([
    [{ code: 5, msg: '停用' }, '获取配置信息失败：停用，所选区域新加坡'],
    [config({ centerId: undefined }).body, '获取配置信息失败：账套号10001错误，所选区域新加坡'],
    [config({ bookProxyPravelGatewayUrl: '' }).body, '获取配置信息失败：未配置网关地址，所选区域新加坡'],
  ])('says why there is no way in, whatever is stored: %j', async (body, message) => {
    await AsyncStorage.setItem(STORE_USER_ENV, JSON.stringify({ bookCode: '10001', gateway: 'stored' }));
    answerWith(() => ({ body }));
    await expect(getApp('10001', 'SG')).rejects.toThrow(message);
  });

  const networkLost = () => Promise.reject(new Error(NETWORK_FAILED));
  test.each([
    ['without a network', networkLost, '网络连接异常，请检查网络'],
    ['with a broken desk', () => ({ status: 502 }), '派单接口异常：状态码502'],
    ['with half an answer', () => ({ body: { code: 0, data: {} } }), '派单接口异常：返回内容无法识别'],
    ['with a page in place of an answer', () => ({ body: '<html>' }), '派单接口异常：返回内容无法识别'],
  ])('starts %s from what the same account set had last time', async (_, answer, message) => {
    answerWith(answer);
    await AsyncStorage.setItem(STORE_USER_ENV, JSON.stringify({ bookCode: '10001', gateway: 'stored' }));
    await expect(getApp('10001', 'CN')).resolves.toMatchObject({ bookCode: '10001', gateway: 'stored' });
    await expect(getApp('10002', 'CN')).rejects.toMatchObject({ message });
    expect(processError).toHaveBeenCalledWith(expect.any(Error), '派单异常');
  });
});

describe('oauthToken', () => {
  test.each([
    [false, '/user-center-v2/oauth/token', 'blue'],
    [true, '/id-server/oauth/token', null],
  ])('asks the server of the account set (identity server: %s)', async (environment, url, tag) => {
    setEnv({ ...productionEnv, environment, basicAuthToken: 'client', xEnvironment: 'blue' });
    const requests = answerWith(() => ({ body: { access_token: 'a', refresh_token: 'r' } }));
    const token = await oauthToken({ grant_type: 'password', username: '张 三', password: 'a&b' });
    expect(token).toEqual({ access_token: 'a', refresh_token: 'r' });
    expect(requests[0]).toMatchObject({
      url,
      body: 'grant_type=password&username=%E5%BC%A0%20%E4%B8%89&password=a%26b',
      headers: { Authorization: 'Basic client' },
      timeout: expect.any(Number),
    });
    expect(new Headers(requests[0]!.headers).get('x-environment')).toBe(tag);
  });

  test.each([
    [400, { msg: '密码错误', message: 'x' }, '密码错误', 0],
    [400, { error: 'invalid_grant', error_description: '已过期' }, '已过期', 0],
    [500, {}, '用户中心凭证获取失败', 1],
    [200, { code: 500, msg: '系统繁忙' }, '系统繁忙', 0],
    [200, '<html>', '用户中心凭证获取失败', 1],
  ])('words a reply without tokens: %s %j', async (status, body, message, reports) => {
    answerWith(() => ({ status, body }));
    await expect(oauthToken({ grant_type: 'password', password: 'demo1234' })).rejects.toMatchObject({
      message,
      response: { status },
    });
    expect(processError).toHaveBeenCalledTimes(reports);
    expect(JSON.stringify(jest.mocked(processError).mock.calls)).not.toContain('demo1234');
  });
});

test('a refresh token that a renewal does not replace stays valid', async () => {
  answerWith(() => ({ body: { access_token: 'a' } }));
  expect(await oauthToken({ grant_type: 'refresh_token', refresh_token: 'r' })).toMatchObject({ refresh_token: 'r' });
});

describe('login', () => {
  const form = { bookCode: '10001', token: 'a' };

  it('tells the back office about the device, and keeps the rights as they came', async () => {
    const requests = answerWith(() => ({
      body: { code: 0, content: { userName: '李', privileges: ['要货单', '要货单'] } },
    }));
    const user = await signInUser({ ...form, type: 1 });
    expect(requests[0]!.url).toBe('/vireon-center/v2/basic/login');
    expect(JSON.parse(requests[0]!.body as string)).toEqual({
      ...form,
      type: 1,
      timestamp: expect.any(Number),
      appInfo: {
        appScreen: expect.stringMatching(/^\d+x\d+$/),
        appSoftware: 'Tamblo零售',
        appSystemVersion: expect.any(String),
        appTerminal: expect.stringMatching(/^[0-9a-f]{32}$/),
        appType: expect.any(String),
        appVersion: '1',
        appMachineName: '',
      },
    });
    expect(user).toEqual({
      userName: '李',
      privileges: ['要货单'],
      oriPrivileges: ['要货单', '要货单'],
      regions: [],
      branchs: [],
      systemRoles: [],
      branchParamMap: {},
    });
  });

  test.each([
    ['', 'client'],
    ['parent', undefined],
  ])('translates the rights of a wholesale client (parent: %j)', async (client_parent_fid, mainClientFid) => {
    const privileges = ['中止编辑', '售后申请审核', '批发销售价查看'];
    const result = { user_type: WHOLESALE_USER, client_fid: 'client', client_parent_fid, privileges };
    const requests = answerWith(() => ({ body: { code: 0, result } }));
    const user = await signInUser({ ...form, type: 2 });
    expect(requests[0]!.url).toBe('/vireon-whs/quorix.whs.app.login');
    expect(user).toMatchObject({
      branchModule: '仓库管理,批发管理,Palvora',
      mainClientFid,
      storedClientFid: 'client',
      oriPrivileges: privileges,
    });
    expect(user.privileges.slice(3).sort()).toEqual(
      ['订货价查询', '销售价查询', '售后申请', '批发订单中止', '库存查询'].sort(),
    );
  });

  it('gives a wholesale client without any rights what every client may do', async () => {
    answerWith(() => ({ body: { code: 0, result: { user_type: WHOLESALE_USER, privileges: null } } }));
    expect(await signInUser({ ...form, type: 2 })).toMatchObject({ privileges: ['库存查询'], oriPrivileges: [] });
  });
});
