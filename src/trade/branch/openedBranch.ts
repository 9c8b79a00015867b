import { tellFailure } from '#/components/overlay/tellFailure';
import { getBranchByNum } from '#/services/branch/branches';
import { APP_TYPE_KESTO, APP_TYPE_ZOR2 } from '#/services/platform/appConstants';
import type { BranchRecord } from '#/services/session/basicData';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type DeliveryRule,
  deliveryBranchDeliveryRuleShow,
  getUserCenterBranchById,
  type UserCenterBranch,
  type UserCenterBranchRecord,
} from '#/services/user/userCenterService';

/** A branch of the company with its data from other services. */
export interface OpenedBranch {
  userCenterBranch: UserCenterBranchRecord;
  /** The kinds of business at the branch, such as "ONLINE". */
  scenes?: string[];
  /** The branch's record in the back office, if it has one. */
  vioBranch?: BranchRecord;
  /** The delivery rule for orders of the online mall. */
  transferInfoOfZOR2?: DeliveryRule;
  /** The delivery rule for catering orders. */
  transferInfoOfKESTO?: DeliveryRule;
}

const DELIVERIES = [
  { scene: 'ONLINE', appType: APP_TYPE_ZOR2, field: 'transferInfoOfZOR2' },
  { scene: 'CATERING', appType: APP_TYPE_KESTO, field: 'transferInfoOfKESTO' },
] as const;

/** Reads the record of a branch. Rejects if there is none, as the screen would be empty. */
export async function readCompanyBranch({ id }: UserCenterBranch): Promise<UserCenterBranchRecord> {
  const branch = await getUserCenterBranchById({ branch_id: String(id) });
  if (!branch?.id) throw new Error($t({ defaultMessage: '未查询到门店信息' }));
  return branch;
}

/** Reads a branch with its data from other services. If these fail, the branch opens without their data. */
export async function openBranch(branch: UserCenterBranch): Promise<OpenedBranch> {
  const { system_id, scenes } = branch;
  const { app_types } = getSession().unionUser;
  const opened: OpenedBranch = { userCenterBranch: await readCompanyBranch(branch), scenes };
  try {
    if (system_id) opened.vioBranch = await getBranchByNum(system_id);
    for (const { scene, appType, field } of DELIVERIES)
      if (scenes?.includes(scene) && app_types.includes(appType))
        opened[field] = await deliveryBranchDeliveryRuleShow({ branch_id: String(branch.id) }, appType);
  } catch (error) {
    tellFailure(error);
  }
  return opened;
}
