import type { UnionUser } from '#/services/session/unionUser';
import type { User } from '#/services/session/user';
import type { AdjustReason } from '#/trade/stock/adjustment/inventoryAdjustService';

/**
 * Returns the reasons that a user may choose. Those with roles are for users of these roles, and for the owner and the
 * administrators of the company.
 */
export function reasonsFor(
  reasons: readonly AdjustReason[],
  { type }: Pick<UnionUser, 'type'>,
  { roleIds = [] }: Pick<User, 'roleIds'>,
  onlyShowLoss: boolean,
): AdjustReason[] {
  const runsCompany = type === 'ADMIN' || type === 'OWNER';
  const own = new Set(roleIds.map(String));
  return reasons.filter(
    (reason) =>
      (!onlyShowLoss || reason.adjustmentInoutCategory === '报损') &&
      (runsCompany || !reason.roleIds || reason.roleIds.some((role) => own.has(String(role)))),
  );
}
