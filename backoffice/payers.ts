import type { FundAccount } from '#/services/fund/fundAccountService';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { type Account, Refusal, worksAt } from './area';
import type { Fields } from './documents';
import { type Payer, payers } from './seed/payments';
import type { World } from './world';

const ENTERED = 'fund/entered';

/** Sets the branch that the user acts for at the fund server. */
export const enterBranch = ({ userId }: Account, { kept }: World, branchNum: unknown): void =>
  void kept.set(`${ENTERED}/${userId}`, Number(branchNum));

/** Returns the payers that the user sees: the entered branch, or all of the user's if that has no account. */
export function payersOf(account: Account, { kept }: World): Payer[] {
  const own = payers.filter(({ branchNum, clientFids }) => {
    if (account.clientFid) return clientFids?.includes(account.clientFid);
    return branchNum ? worksAt(account, branchNum) : !account.branchNums;
  });
  const entered = own.filter(({ branchNum }) => branchNum && branchNum === kept.get(`${ENTERED}/${account.userId}`));
  return entered.length ? entered : own;
}

/** Whether the user may see and pay an order. */
export const isOwn = (
  account: Account,
  world: World,
  { dst_unit_id }: Pick<FundReceiptOrder, 'dst_unit_id'>,
): boolean => payersOf(account, world).some(({ parties }) => parties.dst_unit_id === dst_unit_id);

/** Returns the payer with this settlement unit; the first one unless given. */
export function payerOf(account: Account, world: World, unit?: unknown): Payer {
  const seen = payersOf(account, world);
  const found = unit ? seen.find(({ parties }) => parties.dst_unit_id === Number(unit)) : seen[0];
  if (!found) throw new Refusal('您没有该往来账户');
  return found;
}

/** Returns the parties that pay for a document, by its client or shop. */
export function partiesOf({ clientFid, branchNum }: Fields): Payer['parties'] {
  const found = payers.find((payer) =>
    clientFid ? payer.clientFids?.includes(clientFid) : payer.branchNum === branchNum,
  );
  if (!found) throw new Refusal('没有付款单位');
  return found.parties;
}

/** Returns the fund accounts that the user sees. Head office has further ones. */
export function accountsOf(account: Account, world: World): FundAccount[] {
  const seen = payersOf(account, world);
  const isOf = (those: Payer[], { id }: FundAccount) => those.some(({ parties }) => parties.dst_account_id === id);
  return world.fundAccounts.filter(
    (each) => isOf(seen, each) || (seen.length === payers.length && !isOf(payers, each)),
  );
}

export function accountOf(account: Account, world: World, id: unknown): FundAccount {
  const found = accountsOf(account, world).find((each) => each.id === id);
  if (!found) throw new Refusal('资金账户不存在');
  return found;
}
