import { stamp } from './clock';
import { StoredDocuments } from './documents';
import { kindNamed } from './kinds';
import { Payments } from './payments';
import {
  branches,
  branchRegions,
  clients,
  dashboardsBefore,
  drivers,
  storehouses,
  suppliersBefore,
  supplierTypes,
} from './seed/chain';
import { seedMonth } from './seed/documents';
import { fundAccounts, huifuCards, withdrawalsBefore } from './seed/fundAccounts';
import { categories, goods, lotsBefore, stock, units } from './seed/goods';
import { mallOrdersBefore } from './seed/mallOrders';
import { messagesBefore, noticesBefore } from './seed/notices';
import { accounts, books } from './seed/people';
import { Tokens } from './tokens';

/** Everything the stand-in knows. Each back office has a world of its own, begun from the same seed. */
export function createWorld(clock: () => number, url: string) {
  const copy = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));
  const kinds = new Map<string, StoredDocuments>();
  const time = () => stamp(clock());
  let issued = 0;
  /** A number that nothing else has. */
  const issue = () => ++issued;
  const world = {
    url,
    issue,
    clock,
    time,
    tokens: new Tokens(clock),
    accounts: copy(accounts),
    books: copy(books),
    branches: copy(branches),
    regions: branchRegions,
    storehouses: copy(storehouses),
    suppliers: copy(suppliersBefore),
    supplierTypes: copy(supplierTypes),
    clients: copy(clients),
    drivers,
    categories: copy(categories),
    goods: copy(goods),
    lots: lotsBefore(clock()),
    stock: new Map(stock),
    units: copy(units),
    /** Of goods. */
    departments: ['生鲜部', '食百部'],
    notices: noticesBefore(clock()),
    messages: messagesBefore(clock()),
    mallOrders: mallOrdersBefore(clock()),
    payments: new Payments({ clock, url, documents: (name): StoredDocuments => world.documents(name) }, issue),
    fundAccounts: copy(fundAccounts),
    withdrawals: withdrawalsBefore(clock()),
    huifuCards: copy(huifuCards),
    /** Pictures of documents, by the address that shows them. */
    pictures: [] as {
      systemImageId: number;
      systemImageUrl: string;
      kind?: string;
      refBill?: string;
      itemNum?: number;
    }[],
    dashboards: copy(dashboardsBefore),
    /** People who ask to become users of the company. */
    applications: [] as { id: number; name: string; phone: string; state: string }[],
    /** Documents that somebody has open: "kind/number" to the user's name. */
    locks: new Map<string, string>(),
    /** What users have stored under a key: configurations, notices' switches, layouts. */
    kept: new Map<string, unknown>(),
    /** The documents of a kind, with those of the last month. */
    documents(name: string): StoredDocuments {
      const known = kinds.get(name);
      if (known) return known;
      const kind = new StoredDocuments(kindNamed(name), time);
      kinds.set(name, kind);
      seedMonth(name, kind, world);
      return kind;
    },
  };
  return world;
}

export type World = ReturnType<typeof createWorld>;
