import type { FundAccount } from '#/services/fund/fundAccountService';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { type Account, Refusal, worksAt } from './area';
import type { Fields } from './documents';
import { type Payer, payers } from './seed/payments';
import type { World } from './world';

const ENTERED = 'fund/entered';

/** Sets the branch, or the outlet of a client, that the user acts for at the fund server. */
export function enterUnit(
  { userId, clientFid }: Account,
  { kept, clients }: World,
  { out_unit_id, partner_id }: Fields,
) {
  const outlet = clients.find((client: Fields) => partner_id && client.userCenterPartnerId === partner_id);
  kept.set(`${ENTERED}/${userId}`, clientFid ? outlet?.clientFid : Number(out_unit_id));
}

/** Whether a document or payer belongs to the client or to one of its outlets. */
export const belongsTo = (own: string, { clientFid }: Fields, { clients }: World): boolean =>
  clients.some((client: Fields) => client.clientFid === clientFid && [clientFid, client.clientParentFid].includes(own));

/**
 * Returns the payers that the user sees: the entered branch, or all of the user's if that has no account. A client sees
 * those of its outlets, too, after its own.
 */
export function payersOf(account: Account, world: World): Payer[] {
  const chosen = world.kept.get(`${ENTERED}/${account.userId}`);
  if (account.clientFid) {
    const client = typeof chosen === 'string' ? chosen : account.clientFid;
    return payers.filter((payer) => belongsTo(client, payer, world));
  }
  const own = payers.filter(({ branchNum }) => (branchNum ? worksAt(account, branchNum) : !account.branchNums));
  const entered = own.filter(({ branchNum }) => branchNum && branchNum === chosen);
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

/** Returns the payer of a document, by its client or shop. */
function payerFor({ clientFid, branchNum }: Fields): Payer {
  const found = payers.find((payer) => (clientFid ? payer.clientFid === clientFid : payer.branchNum === branchNum));
  if (!found) throw new Refusal('没有付款单位');
  return found;
}
export const partiesOf = (document: Fields): Payer['parties'] => payerFor(document).parties;

/** Returns the payer of the client that a request names, or the user's own if it may not see that one. */
export function clientPayer(account: Account, { clientFid }: Fields, world: World): Payer {
  const isSeen = clientFid && (!account.clientFid || belongsTo(account.clientFid, { clientFid }, world));
  return isSeen ? payerFor({ clientFid }) : payerOf(account, world);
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
