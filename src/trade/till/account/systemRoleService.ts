import { backOffice } from '#/services/http/calls';

/** What cashiers of a kind may do. */
export interface PosRole {
  system_role_num: number;
  system_role_name: string;
  /** Where the role can be given; without branches and regions everywhere. */
  system_role_applied_branch_num?: number[];
  system_role_branch_region_branch_nums?: number[] | null;
  include_all_region?: boolean;
}

type Query = Record<string, unknown>;
const roles = backOffice('/vireon-retail/quorix.retail.business.systemrole.', 'result');
const orNothing = { write: (query?: Query) => query ?? {} };

export const systemRoleFindForAppuser = roles.postList<PosRole, Query | undefined>('findforappuser', orNothing);
/** Reads the roles of till accounts. @public */
export const systemRoleFind = roles.postList<PosRole, Query | undefined>('find', orNothing);

/** Whether the role can be given at a branch. A new account has none yet. */
export function isRoleFor(branchNum: number | undefined, role: PosRole): boolean {
  const branches = [
    ...(role.system_role_applied_branch_num ?? []),
    ...(role.system_role_branch_region_branch_nums ?? []),
  ];
  return !branches.length || !!role.include_all_region || (!!branchNum && branches.includes(branchNum));
}
