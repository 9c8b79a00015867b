import { hasAllBranches } from '#/services/branch/branchRange';
import { useSession } from '#/services/session/session';

/** Whether the user works at head office and may see every branch. @public */
export const useHasAllBranches = (): boolean => useSession(hasAllBranches);
