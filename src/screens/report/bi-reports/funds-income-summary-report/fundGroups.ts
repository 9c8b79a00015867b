import type { BranchMoney } from '#/screens/report/bi-reports/branchMoney';
import { groupBy } from '#/services/platform/groupBy';
import { isEmpty, type ReportValue } from '#/trade/report/reportService';

/** The branches that share an account with no other. */
export const NO_GROUP = '';

interface IncomeGroup {
  key: string;
  branches: BranchMoney[];
}

export const groupOf = ({ groupId }: BranchMoney): string =>
  Number(groupId) === 0 || isEmpty(groupId) ? NO_GROUP : String(groupId);

const isNumber = (key: string): boolean => /^\d+$/.test(key);

/** The branches by their accounts: in the order of the numbers, then the others as they came. */
export function fundGroups(branches: readonly BranchMoney[]): IncomeGroup[] {
  const groups = [...groupBy(branches, groupOf)].map(([key, members]) => ({ key, branches: members }));
  const numbered = groups.filter(({ key }) => isNumber(key));
  return [
    ...numbered.sort((one, other) => Number(one.key) - Number(other.key)),
    ...groups.filter(({ key }) => !isNumber(key)),
  ];
}

/** A figure of the whole group, which only some of its branches have. */
export const sharedFigure = (
  branches: readonly BranchMoney[],
  figure: 'lastDayBalance' | 'payOutMoney' | 'cardInputMoney',
): ReportValue => branches.find((branch) => !isEmpty(branch[figure]))?.[figure];
