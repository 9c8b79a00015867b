import { getSubAPP, type SubApp } from '#/services/fund/trelixPayLogService';
import { APP_TYPE_TRELIX, HEAD_OFFICE, WHOLESALE_USER } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import type { User } from '#/services/session/user';
import { getUserAppSettings } from '#/services/user/userCenterService';

/** A merchant's id begins with the account set and the number of its shop, in at least four digits. */
const idOf = (bookCode: string, branchNum: number): string => bookCode + String(branchNum).padStart(4, '0');

type Seat = Pick<User, 'branchNum' | 'branchRegionNum' | 'userType'>;

/** Whether the user sees the payments of every shop: at head office, but not as a client or for a region. */
const seesEveryShop = ({ branchNum, branchRegionNum, userType }: Seat): boolean =>
  branchNum === HEAD_OFFICE && !branchRegionNum && userType !== WHOLESALE_USER;

/** Returns the merchants whose payments the user may see: all, those assigned to the user, or the user's shops. */
export function merchantsFor(
  user: Seat & Pick<User, 'bookCode' | 'branchs'>,
  all: readonly SubApp[],
  assigned: readonly string[],
): readonly SubApp[] {
  if (seesEveryShop(user)) return all;
  if (assigned.length) return all.filter(({ out_sub_id }) => assigned.includes(out_sub_id));
  const own = user.branchs.map(({ branchNum }) => idOf(user.bookCode, branchNum));
  return all.filter(({ out_sub_id }) => own.some((id) => out_sub_id.startsWith(id)));
}

export interface OfferedMerchants {
  merchants: readonly SubApp[];
  /** The user may handle the payments of all merchants. */
  isAll: boolean;
}

export async function findMerchants(): Promise<OfferedMerchants> {
  const { user, unionUser } = getSession();
  const [all, settings] = await Promise.all([getSubAPP(), getUserAppSettings({ company_user_id: unionUser.id })]);
  const assigned = settings.find(({ app_type }) => app_type === APP_TYPE_TRELIX)?.settings.out_sub_ids;
  const merchants = merchantsFor(user, all, Array.isArray(assigned) ? assigned.map(String) : []);
  return { merchants, isAll: seesEveryShop(user) };
}
