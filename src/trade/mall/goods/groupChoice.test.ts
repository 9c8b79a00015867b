import { openGroups, searchGroups, toggleGroup } from '#/trade/mall/goods/groupChoice';

const options = [
  { value: 1, label: '水果' },
  { value: 2, label: '苹果', parent_id: 1 },
  { value: 3, label: '红富士苹果', parent_id: 2 },
  { value: 4, label: '柑橘', parent_id: 1 },
  { value: 5, label: '蔬菜', parent_id: 0 },
  { value: 6, label: '叶菜', parent_id: 5 },
];

test.each([
  ['a group takes the place of its family', [1, 6], 3, [6, 3]],
  ['the top group, too', [3, 6], 1, [6, 1]],
  ['a pressed one is let go', [3, 6], 3, [6]],
  ['two of one family stay until one of them is pressed', [2, 4, 5], 4, [5]],
])('%s', (_, chosen, pressed, expected) => expect(toggleGroup(options, chosen, pressed)).toEqual(expected));

test('rows above a chosen group are open', () => expect([...openGroups(options, [3])]).toEqual([3, 2, 1]));

test('a search keeps the tree, or lists what has lost its parents', () => {
  const found = (text: string) => searchGroups(options, text).map(({ label, children }) => [label, children.length]);
  expect(found('')).toEqual([
    ['水果', 2],
    ['蔬菜', 1],
  ]);
  expect(found('苹果')).toEqual([
    ['苹果', 0],
    ['红富士苹果', 0],
  ]);
  expect(found('菜')).toEqual([['蔬菜', 1]]);
});
