import { getBranchesRange, getDefaultBranches, isInBranchRange } from '#/services/branch/branchRange';
import type { BranchFields } from '#/services/session/user';
import { bindPlainSession } from '#test/wire';

const branch = (branchNum: number) =>
  ({ branchNum, branchName: `门店${branchNum}`, branchCode: `0${branchNum}` }) as BranchFields;
const signIn = (branchNum: number, all_branch_region: boolean, type = 'ADMIN', active = [1, 2, 3]) =>
  bindPlainSession({
    user: { ...branch(branchNum), branchs: [branch(1), branch(2)] },
    unionUser: { all_branch_region, type },
    basicData: { allActiveBranchs: active.map(branch) as never },
  });

test('an empty choice means all branches to those who see all, and their own to everybody else', () => {
  signIn(99, false);
  expect(getBranchesRange()).toEqual([1, 2]);
  expect(getBranchesRange([{ branchNum: 5 }, { value: 6 }, { branch_num: 7 }])).toEqual([5, 6, 7]);
  // Fewer branches than were chosen could mean all of them.
  expect(() => getBranchesRange([{ branchNum: 5 }, { num: 6 } as object])).toThrow('门店数据异常');
  expect(getDefaultBranches().map(({ branch_num }) => branch_num)).toEqual([1, 2]);
  signIn(2, true);
  expect(getDefaultBranches()).toEqual([{ branch_name: '门店2', branch_num: 2, branch_code: '02' }]);
  signIn(99, true);
  expect([getBranchesRange([]), getDefaultBranches()]).toEqual([[], []]);
  // Without own branches the call throws and doesn't ask for all of them.
  bindPlainSession({ user: { branchNum: 99, branchs: [] } });
  expect(() => getBranchesRange()).toThrow('门店数据异常');
});

test.each<[string, object, object, boolean]>([
  ['its own', { branchs: [{ branchNum: 1 }], branchNum: 2 }, {}, true],
  ['a closed one of somebody else', { branchs: [1, 7] }, {}, true],
  ['one of somebody else', { branchs: [{ branch_num: 1 }, { branch_num: 3 }] }, {}, false],
  ['its own, made elsewhere', { branchs: [1], branch: { branch_num: 3 } }, {}, false],
  ['its own, made elsewhere as the caller knows', { branchs: [1], branchNum: 1 }, { orderBranchNum: 3 }, false],
  ['its own in another field', { shops: [2] }, { orderAppliedBranchsKey: 'shops' }, true],
  ['one that nobody can tell', { branchs: [{ branchNum: 1 }, { branchName: '?' }] }, {}, false],
  ['none', {}, {}, false],
])('a document for %s', (_, document, applied, within) => {
  signIn(1, false);
  expect(isInBranchRange(document, applied)).toBe(within);
  signIn(1, false, 'OWNER');
  expect(isInBranchRange(document, applied)).toBe(true);
});

test('while the active branches are unknown, a document for somebody else’s branch stays out of range', () => {
  signIn(1, false, 'ADMIN', []);
  const appliedTo = (branchs: number[]): object => ({ branchs, branchNum: 1 });
  expect([appliedTo([1, 3]), appliedTo([1, 2])].map((document) => isInBranchRange(document))).toEqual([false, true]);
});
