import type { FundAccount } from '#/services/fund/fundAccountService';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { type Account, Refusal, worksAt } from './area';
import type { Fields } from './documents';
import { type Payer, payers } from './seed/payments';
import type { World } from './world';

const ENTERED = 'fund/entered';

/** From now on the user acts for this branch at the fund server. */
export const enterBranch = ({ userId }: Account, { kept }: World, branchNum: unknown): void =>
  void kept.set(`${ENTERED}/${userId}`, Number(branchNum));

/** Whose money somebody sees: that of the branch that they have entered, or of all their own where it settles nothing. */
export function payersOf(account: Account, { kept }: World): Payer[] {
  const own = payers.filter(({ branchNum, clientFids }) => {
    if (account.clientFid) return clientFids?.includes(account.clientFid);
    return branchNum ? worksAt(account, branchNum) : !account.branchNums;
  });
  const entered = own.filter(({ branchNum }) => branchNum && branchNum === kept.get(`${ENTERED}/${account.userId}`));
  return entered.length ? entered : own;
}

/** Whether such an order is for the user to see and pay. */
export const isOwn = (
  account: Account,
  world: World,
  { dst_unit_id }: Pick<FundReceiptOrder, 'dst_unit_id'>,
): boolean => payersOf(account, world).some(({ parties }) => parties.dst_unit_id === dst_unit_id);

/** The one of them that is meant, by its settlement unit; the first where none is named. */
export function payerOf(account: Account, world: World, unit?: unknown): Payer {
  const seen = payersOf(account, world);
  const found = unit ? seen.find(({ parties }) => parties.dst_unit_id === Number(unit)) : seen[0];
  if (!found) throw new Refusal('您没有该往来账户');
  return found;
}

/** Who pays for a document: its client, or its shop. */
export function partiesOf({ clientFid, branchNum }: Fields): Payer['parties'] {
  const found = payers.find((payer) =>
    clientFid ? payer.clientFids?.includes(clientFid) : payer.branchNum === branchNum,
  );
  if (!found) throw new Refusal('没有付款单位');
  return found.parties;
}

/** The fund accounts that somebody sees: head office has some of its own. */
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
