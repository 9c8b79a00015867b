import type { RetailBranch } from '#/trade/till/retailPickers';

/** Returns the branch of an account as "11|人民路店". */
export const accountBranchText = ({ branch_num, branch_name }: Partial<RetailBranch> = {}): string =>
  branch_num === undefined ? '' : `${branch_num}|${branch_name ?? ''}`;
