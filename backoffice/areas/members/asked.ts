import { type Account, Refusal } from '../../area';
import type { World } from '../../world';

/** Returns the requested branches, by their ids in the user centre. Refuses branches that the user doesn't work for. */
export function branchesById({ branches }: World, { branchNums }: Account, ids: readonly number[]) {
  const asked = branches.filter(({ branchUserCenterId }) => ids.includes(branchUserCenterId));
  if (branchNums && asked.some(({ branchNum }) => !branchNums.includes(branchNum)))
    throw new Refusal('您没有该门店的权限', 403, 403);
  return asked;
}

/** Returns the phone of one of a shop's members. */
export const memberPhone = (branchNum: number, member: number): string =>
  `138001${String(branchNum).padStart(2, '0')}${String(member).padStart(3, '0')}`;
