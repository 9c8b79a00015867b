import { chosenToDos, countText, toDoParams } from '#/screens/homepage/home/toDos';
import { toDoTypes } from '#/screens/homepage/home/toDoTypes';
import { initialState as preferences } from '#/services/session/preferences';
import { bindPlainSession, speakChinese } from '#test/wire';

const OUT = 'vio/transfer-out-orders/orders';
const BUY = 'vio/purchase-order/orders';
const ASK = 'vio/request-orders/orders';
const IN = 'vio/transfer-in-orders/orders';
const RECEIVE = 'vio/receive-orders/orders';
const WARRANTY = 'vio/inventory-warranty/list';
const APPLY = 'vio/internal-apply/orders';
const CENTER_APPLY = 'vio/center-internal-apply/orders';

const signIn = (toDoList: string[], branchRdc = false) =>
  bindPlainSession({
    user: { branchRdc, branchNum: 11, branchName: '人民路店', privileges: ['调出单查看', '调入单查看'] },
    unionUser: { app_types: ['VIO'] },
    preferences: { ...preferences, toDoList },
  }).getState();
const keysOf = (...chosen: Parameters<typeof signIn>) => chosenToDos(signIn(...chosen)).map(({ key }) => key);

beforeEach(speakChinese);

test.each<[string, string[], boolean, string[]]>([
  [
    'the last three in the order of the table',
    [`${RECEIVE}#params`, IN, OUT, BUY, ASK],
    false,
    [ASK, IN, `${RECEIVE}#params`],
  ],
  ['nothing that has gone from the table', ['whs/old-orders/orders', OUT], false, [OUT]],
  ['a shop applies', [APPLY, CENTER_APPLY], false, [APPLY]],
  ['a distribution centre answers', [APPLY, CENTER_APPLY], true, [CENTER_APPLY]],
  ['a distribution centre has no applications of its own', [APPLY], true, []],
])('%s', (_, chosen, branchRdc, shown) => {
  expect(keysOf(chosen, branchRdc)).toEqual(shown);
});

test('a list opens with the period and the branch of the home page', () => {
  const { user } = signIn([]);
  const open = (key: string) => toDoParams(toDoTypes().get(key)!, '周', user);
  expect(open(ASK)).toEqual({ state: 1, date: 5, branches: [{ label: '人民路店', value: 11 }] });
  expect(open(WARRANTY)).toEqual({});
});

test.each([
  ['not loaded yet', undefined, '--'],
  ['left out', {}, '0'],
  ['not counted yet', { 保质期: undefined }, '--'],
  ['counted', { 保质期: 4 }, '4'],
])('a kind that is %s', (_, counts, text) => {
  expect(countText(counts, toDoTypes().get(WARRANTY)!)).toBe(text);
});
