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

/** Between whom an account is kept. */
export interface Holder {
  /** The group at head office. */
  group: SourceGroup;
  unit: KnownUnit;
}

/** What documents of an account are asked by. Who isn't known narrows nothing. */
export const heldBy = ({ group, unit }: Holder): FundCondition[] => [
  ...(unit.id ? [where('dst_unit_id', 'EQUAL', unit.id)] : []),
  ...(group.id ? [where('srcGroupId', 'EQUAL', group.id)] : []),
];

/** The group at head office that keeps the user's account; undefined where the user's branch has none. */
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
  /** Absent where there is no account to show. */
  group?: SourceGroup;
  /** The user's own, in companies that keep balances by settlement unit. */
  unit?: FundSettlementUnit;
}

/** Whose account the user sees. Rejects when that can't be told: it would show everybody's. */
export async function findOwnAccount(): Promise<OwnAccount> {
  const [group, unit] = await Promise.all([findSourceGroup(), findBalanceUnit()]);
  return { group, unit };
}
