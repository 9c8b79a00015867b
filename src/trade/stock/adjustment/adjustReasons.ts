import type { UnionUser } from '#/services/session/unionUser';
import type { User } from '#/services/session/user';
import type { AdjustReason } from '#/trade/stock/adjustment/inventoryAdjustService';

/** The reasons that a user may give. Those bound to roles are for these roles, and for whoever runs the company. */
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
