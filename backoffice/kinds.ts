import type { Fields, KindOptions, StoredDocuments } from './documents';
import type { seeded } from './seed/random';
import type { WireNames } from './wireNames';

/** What a product costs in each trade. Units and rates have names for each trade too, such as "itemTransferUnit". */
export const TRADE_PRICES = {
  Transfer: 'itemTransferPrice',
  Purchase: 'itemPurchasePrice',
  Wholesale: 'itemWholesalePrice',
  Inventory: 'itemInventoryCostPrice',
} as const;

export type Random = ReturnType<typeof seeded>;

/** The documents of other kinds, for those that belong to one. */
interface Others {
  documents(name: string): Pick<StoredDocuments, 'find' | 'read'>;
}

/** Where a document stands in the month. */
interface Place {
  /** How many came before it, and how many days ago it was made. */
  step: number;
  days: number;
  /** The document that it follows. */
  source?: Fields;
}

/** A kind of document. All names are those that documents have in common ("orderMemo"); `wire` renames them. */
export interface KindDeclaration extends KindOptions {
  /** The fields that name the branches concerned: who works for one of them sees the document. */
  branches: string[];
  /** Whose unit, rate and price of the goods its lines take. */
  trade: keyof typeof TRADE_PRICES;
  /** Fields of its own that a save may send. */
  fields?: string[];
  /** All fields that a saved line may have. Without them lines are not checked: some kinds send theirs as they are. */
  lines?: string[];
  /** What is read along with a document when a request asks for it. */
  reads?: string[];
  /** The rights to make one, to audit it and so on. Whoever may see a branch may see its documents. */
  rights?: { make?: string; audit?: string; void?: string; remove?: string };
  /** The right to see its prices. A save by somebody without it may not change one. */
  priceRight?: string;
  wire?: WireNames;
  /** What a document of last month begins with; the newest still wait to be audited. */
  header: (random: Random, waits: boolean, others: Others, place: Place) => Fields;
  /** What its lines say besides. */
  line?: (line: Fields, header: Fields, index: number) => Fields;
  /** Documents of this kind come two days after those of another, which they follow. */
  follows?: string;
  /** The first of each day is audited at once. */
  quick?: boolean;
  /** What has become of audited ones since, where they go on. */
  ends?: string[];
}

const kinds = new Map<string, KindDeclaration>();

export function addKind(name: string, declared: KindDeclaration): void {
  if (kinds.has(name)) throw new Error(`two kinds of documents are called ${name}`);
  kinds.set(name, declared);
}

export function kindNamed(name: string): KindDeclaration {
  const kind = kinds.get(name);
  if (!kind) throw new Error(`no kind of documents is called ${name}`);
  return kind;
}
