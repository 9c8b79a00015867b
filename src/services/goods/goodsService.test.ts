import { getItemByBarCode } from '#/services/goods/goodsService';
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
