import { backOffice } from '#/services/http/calls';

/** The rights of a group of cashiers. */
export interface PosRole {
  system_role_num: number;
  system_role_name: string;
  /** The branches that the role applies to. Without branches and regions it applies to all. */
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

/** Returns whether a branch can use the role. A new account has no branch yet. */
export function isRoleFor(branchNum: number | undefined, role: PosRole): boolean {
  const branches = [
    ...(role.system_role_applied_branch_num ?? []),
    ...(role.system_role_branch_region_branch_nums ?? []),
  ];
  return !branches.length || !!role.include_all_region || (!!branchNum && branches.includes(branchNum));
}
