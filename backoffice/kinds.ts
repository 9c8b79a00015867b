import type { Account } from './area';
import type { Fields, KindOptions } from './documents';
import type { SeedGoods } from './seed/goods';
import type { Random } from './seed/random';
import type { WireNames } from './wireNames';
import type { World } from './world';

/** The price of a product for each trade. Units and rates have such names, too, like "itemTransferUnit". */
export const TRADE_PRICES = {
  Transfer: 'itemTransferPrice',
  Purchase: 'itemPurchasePrice',
  Wholesale: 'itemWholesalePrice',
  Inventory: 'itemInventoryCostPrice',
} as const;

/** A document of the month that is there from the start. */
export interface Sample {
  /** The number of documents before it. */
  step: number;
  /** It is one of the newest, which wait for their audit. */
  waits: boolean;
  /** Its age in days. */
  days: number;
  /** Returns the day on which it was made, or one some days later. */
  date: (later?: number) => string;
  /** The document that it follows. */
  source?: Fields;
  world: World;
}

/** Declares a kind of document. All names are those that documents share ("orderMemo"); `wire` renames them. */
export interface KindDeclaration extends KindOptions {
  /** The fields of its branches. Users of any of them see the document. */
  branches: string[];
  /** The trade whose unit, rate and price its lines use. */
  trade: keyof typeof TRADE_PRICES;
  /** Its own fields that a save may send. */
  fields?: string[];
  /** All fields of a saved line. Without them lines aren't checked, as some kinds send them as they were read. */
  lines?: string[];
  /** The fields of its rows in lists, by their names on the wire. Without them a row has those of the document. */
  row?: string[];
  /** Flags by which a request asks for further data. */
  reads?: string[];
  /** The rights to make, audit, void and remove a document. Reading needs only access to the branch. */
  rights?: { make?: string; audit?: string; void?: string; remove?: string };
  /** The right to see its prices. Saves of users without it may not change them. */
  priceRight?: string;
  wire?: WireNames;
  /** Carries out what an audit brings about, such as changed stock. This happens once, also if a request is repeated. */
  onAudit?: (document: Fields, world: World, account: Account) => void;
  /** Takes back what an audit has brought about. With it, audited documents can be removed, too. */
  undoAudit?: (document: Fields, world: World) => void;
  /** Returns the fields of a seeded document, or undefined if there is none. */
  header: (random: Random, sample: Sample) => Fields | undefined;
  /** Returns further fields of a seeded line. */
  line?: (line: Fields, sample: Sample & { header: Fields; index: number }) => Fields;
  /** Returns further fields of a seeded document, whose total is known. */
  whole?: (document: Fields) => Fields;
  /** Returns what else changes in a seeded document that is made void. */
  voided?: (document: Fields) => Fields;
  /** The goods of its seeded lines; any unless given. */
  goods?: (item: SeedGoods, header: Fields) => boolean;
  /** Its goods leave a storehouse, at once or later. Seeded documents that wait ask for no more than there is. */
  leaves?: boolean;
  /** The kind of document that this one follows after two days. */
  follows?: string;
  /** For how many days its documents wait for their audit; 2 unless given. */
  waitingDays?: number;
  /** The first document of each day is audited at once. */
  quick?: boolean;
  /** States of audited documents that have gone on since. */
  ends?: string[];
  /** Adds documents that follow from others of the start. */
  after?: (world: World) => void;
}

const kinds = new Map<string, KindDeclaration>();

export function addKind(name: string, declared: KindDeclaration): void {
  if (kinds.has(name)) throw new Error(`two kinds of documents are called ${name}`);
  for (const [other, { series }] of kinds)
    if (series === declared.series) throw new Error(`documents of ${name} and ${other} have the same numbers`);
  kinds.set(name, declared);
}

export function kindNamed(name: string): KindDeclaration {
  const kind = kinds.get(name);
  if (!kind) throw new Error(`no kind of documents is called ${name}`);
  return kind;
}
