import type { RetailBranch } from '#/trade/till/retailPickers';

/** "11|人民路店", where an account belongs. */
export const accountBranchText = ({ branch_num, branch_name }: Partial<RetailBranch> = {}): string =>
  branch_num === undefined ? '' : `${branch_num}|${branch_name ?? ''}`;
