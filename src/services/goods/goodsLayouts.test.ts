import { fieldGroupsOf, GoodsFieldsConfig, type GoodsListKey } from '#/services/goods/goodsFields';
import { mostFields } from '#/services/goods/goodsLayouts';
import { WHOLESALE_USER } from '#/services/platform/appConstants';

test.each<[GoodsListKey, string, number]>([
  ['goodsFiles', '', 3],
  ['inventoryQuery', '', 2],
  ['wholesale', WHOLESALE_USER, 4],
  ['inventoryQuery', WHOLESALE_USER, 4],
  ['replenishment', WHOLESALE_USER, Number.POSITIVE_INFINITY],
])('%s has room for so many fields of a user "%s": %s', (list, userType, most) => {
  expect(mostFields(list, { userType })).toBe(most);
});

test('some account sets see first what is on its way to the branch', () => {
  const { join } = GoodsFieldsConfig.replenishment;
  expect(fieldGroupsOf('replenishment', { bookCode: '2095' }).join).toEqual(['itemOnLoadQty', ...join]);
  expect(fieldGroupsOf('replenishment', { bookCode: '10001' }).join).toEqual(join);
  expect(fieldGroupsOf('goodsFiles', { bookCode: '2095' })).toBe(GoodsFieldsConfig.goodsFiles);
});

test('figures over days or hours are among those that are added up', () => {
  for (const { join, inputs = [], qtyInputs = [], timeInputs = [] } of Object.values(GoodsFieldsConfig))
    expect(join).toEqual(expect.arrayContaining([...inputs, ...qtyInputs, ...timeInputs]));
});
