import { once } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import { EDIT_BRANCH_FEES } from '#/trade/branch/branchRights';
import type { BranchFeeEntry, BranchFeeMonth, NewBranchFee } from '#/trade/branch/fee/branchFee';

const costs = backOffice('/user-center-v2/quorix.user.branch.cost.', 'result');

interface MonthQuery {
  branch_id: number;
  archive_date: string;
}

/** The greatest number of months. Older ones can't be shown. */
const MOST = 200;
export const getBranchFeeList = costs.postList<BranchFeeMonth, { branch_id: number }>('page', {
  write: ({ branch_id }) => ({ page: 1, size: MOST, branch_id }),
});
export const getBranchFeeDetail = costs.postList<BranchFeeEntry, MonthQuery>('detail.list');
export const createBranchFee = costs.post<void, NewBranchFee>('detail.save', { right: EDIT_BRANCH_FEES });

/** The month isn't sent, but is needed to check the result after a lost reply. */
type Removal = MonthQuery & { id: number };
export const deleteBranchFeeDetail = once(
  costs.post<void, Removal>('detail.delete', { right: EDIT_BRANCH_FEES, write: ({ id }) => [id] }),
  async ({ id, ...month }) => !(await getBranchFeeDetail(month)).some((entry) => entry.id === id),
);

/** Returns the total costs of a branch. @public */
export const statisticBranchFee = costs.post<unknown, { branch_id: number }>('total', {
  write: () => ({}),
  query: (branch) => branch,
});
