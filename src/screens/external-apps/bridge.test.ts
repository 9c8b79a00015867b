import { abcBankApp } from '#/screens/external-apps/abcBankApp';
import { handleMessage, type Surroundings } from '#/screens/external-apps/bridge';
import { registerRoutes } from '#/services/navigation/rootNavigation';
import type { SessionState } from '#/services/session/session';
import { bindPlainSession, speakChinese } from '#test/wire';

const user = { branchNum: 2, branchName: '城东店' };
const unionUser: Partial<SessionState['unionUser']> = {
  id: 31,
  name: '陈晨',
  type: 'OWNER',
  company: { id: 9, name: '', new_interface_flag: false },
  branch_ids: [1, 2],
};

let returns: (() => void)[];
function around(more: Partial<Surroundings> = {}) {
  const post = jest.fn<void, [string]>();
  const surroundings = {
    post,
    openedWith: { name: '巡检', payload: { inBranchNum: 2 } },
    isShown: () => true,
    scan: async () => undefined,
    leave: jest.fn(),
    navigate: jest.fn(),
    setStatusBar: jest.fn(),
    setCapsule: jest.fn(),
    onceFocused: (act: () => void) => void returns.push(act),
    ...more,
  };
  return { surroundings, answers: () => post.mock.calls.map(([text]) => JSON.parse(text)) };
}

const request = (name: string, params?: object, id = 7) =>
  JSON.stringify({ type: 'METHOD', target: { name, id, params } });

beforeAll(() => {
  speakChinese();
  registerRoutes(['fund/receipts/orders']);
});
beforeEach(() => {
  returns = [];
  bindPlainSession({ user, unionUser, login: { access_token: 'secret' } });
});
afterEach(() => jest.restoreAllMocks());

test.each([
  ['no JSON', 'hello'],
  ['JSON without a record', 'null'],
  ['another type', JSON.stringify({ type: 'EVENT', target: { name: 'GET_ACCESS_TOKEN', id: 1 } })],
  ['no target', JSON.stringify({ type: 'METHOD' })],
  ['an unknown method', request('FORMAT_PHONE')],
  ['what every object has', request('constructor')],
  ['a name that is no text', JSON.stringify({ type: 'METHOD', target: { name: { toString: null }, id: 7 } })],
  ['another way to pay', request('REQUEST_PAYMENT', { type: 'cash' })],
])('%s gets no answer', async (_, message) => {
  const { surroundings, answers } = around();
  await handleMessage(message, surroundings);
  expect(answers()).toEqual([]);
});

test.each<[string, object | undefined, object, Partial<Surroundings>]>([
  ['GET_ACCESS_TOKEN', undefined, { status: 'success', data: 'secret' }, {}],
  ['CHECK_ACCESS_TOKEN', undefined, { status: 'success' }, {}],
  ['SYNC_ROUTES', ['/'], { status: 'success', data: { name: '巡检', payload: { inBranchNum: 2 } } }, {}],
  ['SCAN_CODE', undefined, { status: 'fail' }, {}],
  ['SCAN_CODE', undefined, { status: 'success', data: '690' }, { scan: async () => '690' }],
  ['NAVIGATE', { name: 'fund/receipts/orders' }, { status: 'success' }, {}],
  ['NAVIGATE', { name: 'nowhere' }, { status: 'fail' }, {}],
  ['SET_STATUS_BAR_STYLE', { style: 'pink' }, { status: 'fail' }, {}],
  ['NEXT_ACTION', { type: 'ACTION_CANCEL' }, { status: 'fail' }, {}],
  ['NEXT_ACTION', { type: 'ACTION_CANCEL' }, { status: 'success' }, { action: () => {} }],
])('%s with %j is answered %j', async (name, params, answer, more) => {
  const { surroundings, answers } = around(more);
  await handleMessage(request(name, params), surroundings);
  expect(answers()).toEqual([{ id: 7, ...answer }]);
});

test('a page that lies below other screens opens nothing', async () => {
  const action = jest.fn();
  const { surroundings, answers } = around({ isShown: () => false, scan: async () => '690', action });
  jest.spyOn(abcBankApp, 'isAvailable').mockResolvedValue(true);
  const open = jest.spyOn(abcBankApp, 'open').mockResolvedValue();
  await handleMessage(request('SCAN_CODE'), surroundings);
  await handleMessage(request('NAVIGATE', { name: 'fund/receipts/orders' }), surroundings);
  await handleMessage(request('REQUEST_PAYMENT', { type: 'bankabc', tradeNO: 'T1' }), surroundings);
  await handleMessage(request('NEXT_ACTION', { type: 'ACTION_CONTINUE' }), surroundings);
  expect(answers()).toEqual(Array(4).fill({ id: 7, status: 'fail' }));
  for (const opened of [surroundings.navigate, open, action]) expect(opened).not.toHaveBeenCalled();
});

test.each([undefined, null, 'text', [1], { id: 5 }])('a screen opened with %j gets a record', async (params) => {
  const { surroundings } = around();
  await handleMessage(request('NAVIGATE', { name: 'fund/receipts/orders', params }), surroundings);
  expect(surroundings.navigate).toHaveBeenCalledWith(
    'fund/receipts/orders',
    params instanceof Object && 'id' in params ? params : {},
  );
});

test('a page learns who the user is; without roles the kind of user stands for them', async () => {
  const { surroundings, answers } = around();
  await handleMessage(request('GET_USER_INFO'), surroundings);
  bindPlainSession({ user, unionUser: { ...unionUser, simple_roles: [{ id: 1, name: '店长' }] } });
  await handleMessage(request('GET_USER_INFO'), surroundings);
  const known = { companyId: 9, id: 31, name: '陈晨', branchIds: [1, 2], branch: { id: 2, name: '城东店' } };
  expect(answers().map(({ data }) => data)).toEqual([
    { ...known, roleNames: ['OWNER'] },
    { ...known, roleNames: ['店长'] },
  ]);
});

test('payments are answered when the user comes back from the bank, each to its own request', async () => {
  const { surroundings, answers } = around();
  const pay = (id: number) =>
    handleMessage(request('REQUEST_PAYMENT', { type: 'bankabc', tradeNO: `T${id}` }, id), surroundings);

  await pay(1);
  expect(answers()).toEqual([{ status: 'fail', id: 1, data: '请安装中国农业银行APP' }]);

  jest.spyOn(abcBankApp, 'isAvailable').mockResolvedValue(true);
  const open = jest.spyOn(abcBankApp, 'open').mockResolvedValue();
  await pay(2);
  await pay(3);
  expect(open.mock.calls).toEqual([[{ token: 'T2', method: 'pay' }], [{ token: 'T3', method: 'pay' }]]);
  expect(answers()).toHaveLength(1);
  for (const comeBack of returns) comeBack();
  expect(answers().slice(1)).toEqual([
    { status: 'success', id: 2 },
    { status: 'success', id: 3 },
  ]);

  jest.spyOn(console, 'warn').mockImplementation();
  open.mockRejectedValue(new Error('refused'));
  await pay(4);
  expect(answers().at(-1)).toEqual({ status: 'fail', id: 4 });
});
