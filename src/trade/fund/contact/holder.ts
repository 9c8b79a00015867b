import { type FundSettlementUnit, getWholesalerDefaultsrcgroup } from '#/services/fund/fundAccountService';
import { type FundCondition, where } from '#/services/fund/fundQuery';
import { WHOLESALE_USER } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import { getSrcgroup, type SourceGroup } from '#/trade/fund/contact/contactService';
import { findBalanceUnit, findDefaultGroup } from '#/trade/payment/ownUnits';

/** A settlement unit of which the number and the name are known. */
export type KnownUnit = Pick<FundSettlementUnit, 'id' | 'name'>;

export const EVERY_UNIT: KnownUnit = { id: '', name: '' };
export const EVERY_GROUP: SourceGroup = { id: '', name: '' };

/** The two sides of an account. */
export interface Holder {
  /** The group at head office. */
  group: SourceGroup;
  unit: KnownUnit;
}

/** Conditions for the documents of an account. An unknown side adds none. */
export const heldBy = ({ group, unit }: Holder): FundCondition[] => [
  ...(unit.id ? [where('dst_unit_id', 'EQUAL', unit.id)] : []),
  ...(group.id ? [where('srcGroupId', 'EQUAL', group.id)] : []),
];

/** Reads the group at head office that keeps the user's account. Undefined where the branch has none. */
async function findSourceGroup(): Promise<SourceGroup | undefined> {
  const { branchNum, branchUserCenterId, userType } = getSession().user;
  if (!branchNum) return EVERY_GROUP;
  if (userType !== WHOLESALE_USER) return findDefaultGroup();
  const [usual, groups] = await Promise.all([
    branchUserCenterId === undefined ? undefined : getWholesalerDefaultsrcgroup(branchUserCenterId),
    getSrcgroup(),
  ]);
  return groups.find(({ id }) => String(id) === String(usual)) ?? groups[0];
}

export interface OwnAccount {
  /** Absent where the user has no account. */
  group?: SourceGroup;
  /** The settlement unit of the user, in companies that keep balances by unit. */
  unit?: FundSettlementUnit;
}

/** Reads which account the user may see. Rejects on a failure, as an empty answer would show all accounts. */
export async function findOwnAccount(): Promise<OwnAccount> {
  const [group, unit] = await Promise.all([findSourceGroup(), findBalanceUnit()]);
  return { group, unit };
}
