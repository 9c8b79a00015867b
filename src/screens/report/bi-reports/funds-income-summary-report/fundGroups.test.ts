import { fundGroups, sharedFigure } from '#/screens/report/bi-reports/funds-income-summary-report/fundGroups';

test('accounts stand in the order of their numbers, then the others as they came', () => {
  const ids = ['A1', 30, null, 5, 0, '30', ''];
  const branches = ids.map((groupId, branchNum) => ({ branchNum, groupId }));
  const groups = fundGroups(branches).map(({ key, branches: members }) => [
    key,
    ...members.map((each) => each.branchNum),
  ]);
  expect(groups).toEqual([
    ['5', 3],
    ['30', 1, 5],
    ['A1', 0],
    ['', 2, 4, 6],
  ]);
});

test('a figure of the group comes from the first branch that has it', () => {
  const branches = [
    { branchNum: 1 },
    { branchNum: 2, payOutMoney: 0 },
    { branchNum: 3, payOutMoney: 7, cardInputMoney: 5 },
  ];
  expect([sharedFigure(branches, 'payOutMoney'), sharedFigure(branches, 'cardInputMoney')]).toEqual([0, 5]);
  expect(sharedFigure(branches, 'lastDayBalance')).toBeUndefined();
});
