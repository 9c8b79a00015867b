import { getAllBranches } from '#/services/branch/branches';
import type { DateRange } from '#/services/dates/periods';
import { hasFeature } from '#/services/session/features';
import { getSession } from '#/services/session/session';
import type { Option } from '#/services/text/sharedEnums';
import { getBills } from '#/trade/fund/bill/billsService';

export interface BillFilter {
  /** Distribution centres; all while none is chosen. */
  branchRDC: readonly Option<number>[];
  /** Kinds of bills; all while none is chosen. */
  accountTypes: readonly Option[];
}

async function centresOf(branchNum: number, { branchRDC }: BillFilter): Promise<string | undefined> {
  if (!hasFeature('ownCentreBill')) return branchRDC.map(({ value }) => value).join();
  const [branch] = await getAllBranches({ branchNums: String(branchNum) });
  return branch?.centerBranchNum ? String(branch.centerBranchNum) : undefined;
}

/** Finds the bills between a franchise branch and its centres in a period. */
export const findBillsOf = async (branchNum: number, { start, end }: DateRange, filter: BillFilter) =>
  getBills({
    outBranchNum: getSession().user.centerBranchNum,
    branchNum,
    dateFrom: start,
    dateTo: end,
    centerBranchNums: await centresOf(branchNum, filter),
    accountTypes: filter.accountTypes.map(({ value }) => value).join(),
  });
