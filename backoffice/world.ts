import { stamp } from './clock';
import { StoredDocuments } from './documents';
import { kindNamed } from './kinds';
import { type Moved, moveMoney, withdrawn } from './movements';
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
import { categories, goods, type SeedGoods, units } from './seed/goods';
import { mallOrdersBefore } from './seed/mallOrders';
import { messagesBefore, noticesBefore } from './seed/notices';
import { accounts, applicationsBefore, books } from './seed/people';
import { lotsBefore, stock } from './seed/stock';
import { Tokens } from './tokens';

const seed = {
  accounts,
  books,
  branches,
  storehouses,
  suppliers: suppliersBefore,
  supplierTypes,
  clients,
  categories,
  goods,
  units,
  fundAccounts,
  huifuCards,
  dashboards: dashboardsBefore,
};
/** Parsing this text is the quickest way to copy the seed, as tests create many worlds. */
const seedText = JSON.stringify(seed);

/** All data of a stand-in. Each back office has its own, made from the same seed. */
export function createWorld(clock: () => number, url: string) {
  const begun = clock();
  let mallOrders: ReturnType<typeof mallOrdersBefore> | undefined;
  const kinds = new Map<string, StoredDocuments>();
  const time = () => stamp(clock());
  let issued = 0;
  /** Returns a unique number. */
  const issue = () => ++issued;
  const world = {
    ...(JSON.parse(seedText) as typeof seed),
    url,
    issue,
    clock,
    time,
    tokens: new Tokens(clock),
    regions: branchRegions,
    drivers,
    lots: lotsBefore(begun),
    stock: new Map(stock),
    /** The goods to choose from. `goods` has the deleted ones, too, as documents still name them. */
    offered(): SeedGoods[] {
      return world.goods.filter(({ itemDelTag }) => !itemDelTag);
    },
    /** The departments of goods. */
    departments: ['生鲜部', '食百部'],
    notices: noticesBefore(begun),
    messages: messagesBefore(begun),
    get mallOrders() {
      mallOrders ??= mallOrdersBefore(begun);
      return mallOrders;
    },
    payments: new Payments(
      {
        clock,
        url,
        documents: (name): StoredDocuments => world.documents(name),
        heldIn: (id): number => world.fundAccounts.find((account) => account.id === id)?.total_amount ?? 0,
        move(id, amount): void {
          const account = world.fundAccounts.find((each) => each.id === id);
          if (account && amount) moveMoney(world, account, amount, '转账');
        },
      },
      issue,
    ),
    withdrawals: withdrawalsBefore(begun),
    /** Movements of fund accounts and withdrawals, the newest first. */
    movements: withdrawalsBefore(begun)
      .filter(({ state }) => state === 'SUCCESS')
      .map(withdrawn) as Moved[],
    /** Pictures of documents, by the address that shows them. */
    pictures: [] as {
      systemImageId: number;
      systemImageUrl: string;
      kind?: string;
      refBill?: string;
      itemNum?: number;
    }[],
    /** Applications to become users of the company, oldest first. */
    applications: applicationsBefore(begun).toReversed() as {
      id: number;
      name: string;
      phone: string;
      state: string;
    }[],
    /** Locked documents: "kind/number" with the name of the user. */
    locks: new Map<string, string>(),
    /** When each of them was taken or renewed. */
    lockTimes: new Map<string, number>(),
    /** Data that users have stored under a key, such as settings and layouts. */
    kept: new Map<string, unknown>(),
    /** Whether the last documents of the month are from today, as the home page counts those, or from yesterday. */
    endsToday: false,
    /** Returns the documents of a kind, with those of the last month. */
    documents(name: string): StoredDocuments {
      const known = kinds.get(name);
      if (known) return known;
      const kind = new StoredDocuments(kindNamed(name), time);
      kinds.set(name, kind);
      seedMonth(name, kind, world);
      kindNamed(name).after?.(world);
      return kind;
    },
  };
  return world;
}

export type World = ReturnType<typeof createWorld>;
