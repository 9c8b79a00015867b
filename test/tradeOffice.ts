import { intercept } from '#/services/http/accessToken';
import { request } from '#/services/http/httpClient';
import { setTransport } from '#/services/http/wire';
import type { AnySlice } from '#/services/session/slice';
import type { User } from '#/services/session/user';
import type { WholesaleGoods } from '#/trade/wholesale/wholesaleLines';
import { storeUser } from '#backoffice/areas/center';
import { mallVersion } from '#backoffice/areas/mall';
import { companyUser } from '#backoffice/areas/signIn';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { fundRights } from '#backoffice/seed/privileges';
import { bindPlainSession } from '#test/wire';

intercept(request);

/** Signs a user in, without the screens for it. Some documents look at other `drafts`, too. */
export function signInAs({ world }: BackOffice, name: string, own: Partial<User> = {}, drafts: AnySlice[] = []): void {
  const account = world.accounts.find((each) => each.name === name)!;
  const user = { ...storeUser(account, world), ...own } as unknown as User;
  const { app_types, authorities } = companyUser(account, world);
  const auth = Object.fromEntries(Object.entries(authorities).map(([app, names]) => [app, new Set(names)]));
  const { user_authorities, ...version } = mallVersion(account);
  const zorvaneUserV2 = { versionAuthority: { ...version, authorities: user_authorities } };
  const unionUser = { app_types, auth, zorvaneUserV2, authorities: account.fundRights ?? fundRights };
  bindPlainSession({ user, unionUser, login: world.tokens.issue(account) }, drafts);
}

/** Returns a new back office with a signed-in manager of the centre. */
export function openBackOffice(): BackOffice {
  const backOffice = createBackOffice();
  setTransport(backOffice.handle);
  signInAs(backOffice, '陈晨', { branchNum: 2 });
  return backOffice;
}

export const milkOf = ({ world }: BackOffice): WholesaleGoods =>
  world.goods.find(({ itemName }) => itemName === '纯牛奶200ml') as WholesaleGoods;
