import { searchText } from '#/components/list/searchText';

test.each([
  ['苹果 ', '苹果'],
  ['可乐 330 24', '可乐 330 24'],
  ['6901 2345 67892', '6901234567892'],
  ['ＭＯ２６１２', 'MO2612'],
  ['01-02-03', '01-02-03'],
  ['138-0013-8000', '13800138000'],
  ['\u202d+86 138 0013 8000\u202c', '13800138000'],
])('%j is searched for as %j', (typed, expected) => {
  expect(searchText(typed)).toBe(expected);
});
