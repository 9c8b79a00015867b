import { convertCase } from '#/services/http/convertCase';

test.each([
  [{ branchNum: 1, Inner: { itemNum: 2 } }, true, { branch_num: 1, _inner: { itemNum: 2 } }],
  [{ branch_num: 1, a__b: 2, inner: { item_num: 2 } }, false, { branchNum: 1, a_b: 2, inner: { item_num: 2 } }],
  [[{ branchNum: 1 }, { branchNum: 2 }], undefined, [{ branch_num: 1 }, { branch_num: 2 }]],
])('%j', (from, toSnake, expected) => {
  expect(convertCase(from, toSnake)).toEqual(expected);
});
