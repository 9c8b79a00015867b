import { getSubAPP, type SubApp } from '#/services/fund/trelixPayLogService';
import { APP_TYPE_TRELIX, HEAD_OFFICE, WHOLESALE_USER } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { getUserAppSettings } from '#/services/user/userCenterService';

/** A merchant's id begins with the account set and the number of its shop, in at least four digits. */
const idOf = (bookCode: string, branchNum: number): string => bookCode + String(branchNum).padStart(4, '0');

/**
 * The merchants whose payments the user may see. Head office sees all of them, though not the clients who belong to it.
 * Others see those that are assigned to them, else those of their shops.
 */
export function merchantsFor(
  {
    branchNum,
    branchRegionNum,
    bookCode,
    branchs,
    userType,
  }: Pick<User, 'branchNum' | 'branchRegionNum' | 'bookCode' | 'branchs' | 'userType'>,
  all: readonly SubApp[],
  assigned: readonly string[],
): readonly SubApp[] {
  if (branchNum === HEAD_OFFICE && !branchRegionNum && userType !== WHOLESALE_USER) return all;
  if (assigned.length) return all.filter(({ out_sub_id }) => assigned.includes(out_sub_id));
  const own = branchs.map((branch) => idOf(bookCode, branch.branchNum));
  return all.filter(({ out_sub_id }) => own.some((id) => out_sub_id.startsWith(id)));
}

export interface OfferedMerchants {
  merchants: readonly SubApp[];
  /** Nobody else's payments are left. */
  isAll: boolean;
}

export async function findMerchants(): Promise<OfferedMerchants> {
  const { user, unionUser } = getSession();
  const [all, settings] = await Promise.all([getSubAPP(), getUserAppSettings({ company_user_id: unionUser.id })]);
  const assigned = settings.find(({ app_type }) => app_type === APP_TYPE_TRELIX)?.settings.out_sub_ids;
  const merchants = merchantsFor(user, all, Array.isArray(assigned) ? assigned.map(String) : []);
  return { merchants, isAll: merchants.length === all.length };
}
