import { changeToTreeData, groupOptions } from '#/trade/mall/goods/productGroups';

const groups = [
  { id: 2, name: '苹果', parent_id: 1 },
  { id: 1, name: '水果', parent_id: 0 },
  { id: 3, name: '红富士', parent_id: 2 },
  { id: 4, name: '蔬菜', parent_id: null },
  { id: 5, name: '无主', parent_id: 99 },
];

test('the menu has any depth, the options have two levels, and strays are in neither', () => {
  expect(changeToTreeData(groups)).toEqual([
    {
      key: '1',
      label: '水果',
      children: [{ key: '2', label: '苹果', children: [{ key: '3', label: '红富士', children: [] }] }],
    },
    { key: '4', label: '蔬菜', children: [] },
  ]);
  expect(groupOptions(groups).map(({ label }) => label)).toEqual(['水果', '水果-苹果', '蔬菜']);
  expect([changeToTreeData([]), groupOptions([])]).toEqual([[], []]);
});
