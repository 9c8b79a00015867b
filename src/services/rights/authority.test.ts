import { type AuthoritySpec, authUser } from '#/services/rights/authority';

test.each<[AuthoritySpec, boolean]>([
  ['a', true],
  ['c', false],
  [['c', 'a'], true],
  [[['a', 'c']], false],
  [[['a', 'b'], 'c'], true],
  [[], false],
  [[[]], true],
])('who holds a and b is granted %j: %p', (wanted, granted) => {
  expect(authUser(['a', 'b'], wanted)).toBe(granted);
  expect(authUser(new Set(['a', 'b']), wanted)).toBe(granted);
});

test('nobody signed in holds nothing', () => {
  expect(authUser(undefined, 'a')).toBe(false);
});
