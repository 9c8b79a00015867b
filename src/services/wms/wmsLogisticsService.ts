import { backOffice } from '#/services/http/calls';

const groups = backOffice('/vireon-center/center/base/quorix.vio.branchgroup.', 'data');

/** The distribution centre that supplies a branch. */
export const readtransferbranch = groups.get<{ branch_num: number } | undefined, { branch_num: number }>(
  'readtransferbranch',
);
