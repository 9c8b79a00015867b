import { DocumentKind, type KindOptions } from './documents';
import { branches, clients, regions, storehouses, suppliers } from './seed/chain';
import { categories, goods, lots, stock } from './seed/goods';
import { accounts, books } from './seed/people';
import { Tokens } from './tokens';

const pad = (number: number) => String(number).padStart(2, '0');

/** Everything the stand-in knows. Each back office has a world of its own, begun from the same seed. */
export function createWorld(clock: () => number, url: string) {
  const copy = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value));
  const kinds = new Map<string, DocumentKind>();
  const time = () => {
    const now = new Date(clock());
    const day = `${now.getFullYear()}-${pad(now.getMonth() + 1)}-${pad(now.getDate())}`;
    return `${day} ${pad(now.getHours())}:${pad(now.getMinutes())}:${pad(now.getSeconds())}`;
  };
  return {
    url,
    clock,
    time,
    tokens: new Tokens(clock),
    accounts: copy(accounts),
    books: copy(books),
    branches: copy(branches),
    regions,
    storehouses: copy(storehouses),
    suppliers: copy(suppliers),
    clients: copy(clients),
    categories: copy(categories),
    goods: copy(goods),
    lots: copy(lots),
    stock: new Map(stock),
    /** Documents that somebody has open: "kind/number" to the user's name. */
    locks: new Map<string, string>(),
    /** What users have stored under a key: configurations, notices' switches, layouts. */
    kept: new Map<string, unknown>(),
    /** The documents of a kind; the first caller says how they are numbered. */
    documents(name: string, options: KindOptions): DocumentKind {
      if (!kinds.has(name)) kinds.set(name, new DocumentKind(name, options, time));
      return kinds.get(name)!;
    },
  };
}

export type World = ReturnType<typeof createWorld>;
