import { getItemByBarCode, getItemPreMemo } from '#/services/goods/goodsService';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { answerWith, bindPlainSession } from '#test/wire';

test('a wholesale client who looks a barcode up names a branch only when there is one', async () => {
  bindPlainSession({ user: { userType: WHOLESALE_USER } });
  const requests = answerWith(() => ({ body: { code: 0, result: [] } }));
  await getItemByBarCode('6901234567892');
  await getItemByBarCode('6901234567892', { branchNum: 3 });
  const branches = requests.map(({ headers }) => new Headers(headers).get('x-branch-nums'));
  expect(branches).toEqual([null, '3']);
});

test('remarks are found by the number of their goods', async () => {
  bindPlainSession();
  answerWith(() => ({ body: { code: 0, content: [{ itemNum: 7, itemMemo: '要熟一点的' }] } }));
  expect(await getItemPreMemo({ itemNums: [7, 8], clientFid: 'C1' })).toEqual({ 7: '要熟一点的' });
  answerWith(() => ({ body: { code: 0, content: null } }));
  expect(await getItemPreMemo({ itemNums: [7], clientFid: 'C1' })).toEqual({});
});
