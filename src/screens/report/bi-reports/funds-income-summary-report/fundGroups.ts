import type { BranchMoney } from '#/screens/report/bi-reports/branchMoney';
import { groupBy } from '#/services/platform/groupBy';
import { isEmpty, type ReportValue } from '#/trade/report/reportService';

/** The group of branches with an account of their own. */
export const NO_GROUP = '';

interface IncomeGroup {
  key: string;
  branches: BranchMoney[];
}

export const groupOf = ({ groupId }: BranchMoney): string =>
  Number(groupId) === 0 || isEmpty(groupId) ? NO_GROUP : String(groupId);

const isNumber = (key: string): boolean => /^\d+$/.test(key);

/** Groups the branches by their accounts: in the order of the numbers, then the others in their given order. */
export function fundGroups(branches: readonly BranchMoney[]): IncomeGroup[] {
  const groups = [...groupBy(branches, groupOf)].map(([key, members]) => ({ key, branches: members }));
  const numbered = groups.filter(({ key }) => isNumber(key));
  return [
    ...numbered.sort((one, other) => Number(one.key) - Number(other.key)),
    ...groups.filter(({ key }) => !isNumber(key)),
  ];
}

/** Returns a figure of the whole group, which only some of its branches hold. */
export const sharedFigure = (
  branches: readonly BranchMoney[],
  figure: 'lastDayBalance' | 'payOutMoney' | 'cardInputMoney',
): ReportValue => branches.find((branch) => !isEmpty(branch[figure]))?.[figure];
