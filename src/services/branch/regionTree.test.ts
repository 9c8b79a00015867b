import { regionTree } from '#/services/branch/regionTree';

const region = (branchRegionNum: number, parentRegionNum?: number) => ({
  branchRegionNum,
  branchRegionName: `R${branchRegionNum}`,
  parentRegionNum,
});
const regions = [
  region(1),
  region(2, 1),
  region(3, 1),
  region(4, 2),
  region(5, 99),
  region(6),
  region(7, 8),
  region(8, 7),
];
const at = (...nums: number[]) => nums.map((branchRegionNum) => ({ branchRegionNum }));
const shape = (nodes: ReturnType<typeof regionTree>): unknown[] =>
  nodes.map(({ key, children }) => (children.length ? [key, shape(children)] : key));

test.each([
  ['regions with branches and those above, in the order of the branches', at(3, 4, 3), [[1, [3, [2, [4]]]]]],
  ['a region whose parent is missing stays out', at(5, 6), [6]],
  ['regions above each other end somewhere', at(7), []],
  ['branches without a region', [{}], []],
])('%s', (_, branches, expected) => {
  expect(shape(regionTree(regions, branches))).toEqual(expected);
});
