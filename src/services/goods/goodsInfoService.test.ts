import {
  checkBarcode,
  getFullItemDetail,
  getItemDetailByBarCode,
  getPosItemParam,
  saveGoods,
  searchGoodsInfo,
} from '#/services/goods/goodsInfoService';
import { answerWith, bindPlainSession } from '#test/wire';

const sent = ({ body }: { body?: unknown }) => JSON.parse(String(body));

test('lookups ask for each field once, and callers may replace the page', async () => {
  bindPlainSession({ user: { branchNum: 11, appUserDepartment: '生鲜部' } });
  const requests = answerWith(() => ({ body: { code: 0, content: [] } }));
  expect(await getFullItemDetail({ limit: 5 }, ['itemBrand', 'supplierNum'])).toBeUndefined();
  await searchGoodsInfo('苹果', 3, 20);
  await getItemDetailByBarCode('6901234567892', { limit: undefined });
  const [full, third, scanned] = requests.map(sent);
  const fields = full.extract.split(',');
  expect(fields.filter((field: string) => field === 'itemBrand' || field === 'posItemMatrix')).toHaveLength(2);
  expect(fields.at(-1)).toBe('supplierNum');
  expect(full).toMatchObject({ offset: 0, limit: 5 });
  expect(third).toMatchObject({ offset: 40, limit: 20, branchNum: 11, itemDepartment: '生鲜部' });
  expect(scanned).not.toHaveProperty('limit');
});

test('a new product has no number, and the user who saves is named whatever the record says', async () => {
  bindPlainSession({ user: { branchNum: 99, userName: '王芳', privileges: ['商品档案编辑'] } });
  const requests = answerWith(() => ({ body: { code: 0 } }));
  await checkBarcode({ itemNum: 0, itemBarcode: '690' });
  await saveGoods({ itemName: '香梨', branchNum: 3 } as object);
  expect(requests.map(sent)).toEqual([
    { itemBarcode: '690' },
    { itemName: '香梨', branchNum: 99, appUserName: '王芳' },
  ]);
});

test('attributes to choose from are left out without choices', async () => {
  bindPlainSession();
  const [choice, text] = [{ id: 'a', itemExtendType: '参数', itemExtendValues: [] }, { id: 'b' }];
  answerWith(() => ({ body: { code: 0, content: [choice, text] } }));
  expect(await getPosItemParam()).toEqual([text]);
});
