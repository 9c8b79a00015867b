import { getSession } from '#/services/session/session';
import type { BranchFields } from '#/services/session/user';

const CLOSED = 1;

/** The user's branches that have tills at work. */
export const branchesWithTills = (): BranchFields[] =>
  getSession().user.branchs.filter(
    ({ branchStatus, branchActived }) => branchStatus !== CLOSED && branchActived !== false,
  );
