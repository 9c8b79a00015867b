import { keyNow, lineCounter, pathTo } from '#/services/goods/categoryMenu';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';

const node = (key: string, ...children: CategoryTreeNode[]): CategoryTreeNode => ({ key, label: key, children });

test.each([
  ['A', 'A'],
  ['B2x', 'B/B2/B2x'],
  ['nowhere', ''],
])('the way to %s', (key, way) => {
  const menu = [node('A', node('A1')), node('B', node('B1'), node('B2', node('B2x')))];
  expect(
    pathTo(menu, key)
      .map((step) => step.key)
      .join('/'),
  ).toBe(way);
});

test.each([
  ['B', 'B,B1'],
  ['B,B1,B2', 'B,B1'],
  ['B1', 'B1'],
  ['B2', undefined],
])('the category with the key %s has the key %s now', (before, now) => {
  expect(keyNow([node('A'), node('B,B1', node('B1'))], before)).toBe(now);
});

test.each([
  ['A,B', 2],
  ['__month__A,B', 2],
  ['A,A', 2],
  ['C', 1],
  ['D', 0],
])('lines in %s', (key, count) => {
  expect(lineCounter([{ code: 'A' }, { code: 'A' }, { code: 'C' }, {}])(node(key))).toBe(count);
});
