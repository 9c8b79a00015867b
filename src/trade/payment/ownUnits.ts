import {
  type FundSettlementUnit,
  getDefaultsrcgroup,
  getOrderSettings,
  getSettlementUnit,
} from '#/services/fund/fundAccountService';
import { where } from '#/services/fund/fundQuery';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';

/** Returns the settlement units of the user's branch or wholesale client. */
export function findOwnUnits(): Promise<FundSettlementUnit[]> {
  const { user, unionUser } = getSession();
  const isClient = user.userType === WHOLESALE_USER;
  const own = isClient
    ? [where('out_id', 'EQUAL', unionUser.partner_id), where('type', 'EQUAL', 'CLIENT')]
    : [where('out_id', 'EQUAL', user.branchUserCenterId)];
  return getSettlementUnit({ page: 1, size: 50, query_dtos: own });
}

/** Returns the unit of the user's balance, in companies with a balance for each settlement unit. */
export async function findBalanceUnit(): Promise<FundSettlementUnit | undefined> {
  const settings = await getOrderSettings();
  const isByUnit = Number(settings?.system_settings?.fund_balance_calculation_type) === 2;
  return isByUnit ? (await findOwnUnits())[0] : undefined;
}

/** Returns the group that the user's branch settles with, if it has one. */
export async function findDefaultGroup(): Promise<Awaited<ReturnType<typeof getDefaultsrcgroup>>> {
  const { branchNum } = getSession().user;
  return branchNum ? getDefaultsrcgroup(branchNum) : undefined;
}
