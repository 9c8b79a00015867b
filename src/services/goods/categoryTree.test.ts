import { categoryTree, extendedCategoryTree } from '#/services/goods/categoryTree';

const categories = [
  { categoryCode: 'B', categoryName: '水果', parentCategoryCode: 'A' },
  { categoryCode: 'A', categoryName: '生鲜' },
  { categoryCode: 'C', categoryName: '苹果', parentCategoryCode: 'B' },
  { categoryCode: 'D', categoryName: '蔬菜', parentCategoryCode: 'A' },
  { categoryCode: 'E', categoryName: '无主', parentCategoryCode: 'Z' },
];

test('choosing a category asks for its whole subtree', () => {
  expect(extendedCategoryTree(categories)).toEqual([
    {
      key: 'A,B,C,D',
      label: '生鲜',
      children: [
        { key: 'B,C', label: '水果', children: [{ key: 'C', label: '苹果', children: [] }] },
        { key: 'D', label: '蔬菜', children: [] },
      ],
    },
  ]);
});

test('the plain tree keeps own codes, and ends where categories are each other’s parents', () => {
  expect(categoryTree(categories)[0]?.key).toBe('A');
  expect(categoryTree([{ categoryCode: 'X', categoryName: '', parentCategoryCode: 'X' }])).toEqual([]);
});
