import type { FormRow } from '#/components/form/formRows';
import type { Fact } from '#/documents/DocumentRow';
import type { SliceOf } from '#/documents/documentStore';
import type { PromotedGoods, Promotion, PromotionDraft, WireRecord } from '#/trade/till/promotion/promotion';
import { type Wire, writePromotion } from '#/trade/till/promotion/promotionWire';

export type LineOf<Order extends Promotion> = Order['details'][number];

/** What a list of promotions is asked by. */
interface PromotionQuery {
  keywords: string;
  branches: number[];
  expired: boolean | '';
}

type Rows<Draft> = readonly (FormRow<Draft> | false)[];

/** All that differs between the kinds of promotions. */
export interface PromotionRules<Order extends Promotion> {
  /** Names its rights and its locks. */
  name: '促销特价' | '超额折扣' | '超量特价';
  folder: 'pos-promote-activities' | 'pos-excess-price' | 'pos-excess-special';
  slice: SliceOf<PromotionDraft<Order>>;
  /** Stands in the names of its calls. */
  object: 'policypromotion' | 'policydiscount' | 'policypromotionquantity';
  wire: Wire;
  /** What a new one holds beside the dates and branches of every promotion. */
  begin: Omit<Order, keyof Promotion>;
  /** What a save says otherwise than `writePromotion`, in names of the wire. What is undefined isn't sent. */
  body: (order: Order) => WireRecord;

  typeName: (order: Order) => string | undefined;
  query: (asked: PromotionQuery) => WireRecord;
  /** The list can leave out those that are over. */
  knowsExpired?: boolean;
  /** Why the app can't show it. */
  refusal?: (order: Order) => string | undefined;
  isHidden?: (order: Order) => boolean;

  /** The first thing that is wrong with it. */
  problem: (order: Order) => string | undefined;
  /** What is in the way of its audit besides, wherever that is pressed. */
  auditProblem?: (order: Order) => string | undefined;
  /** Asks the back office about a saved one. Throws what is in the way; `Stopped` where the user has thought better. */
  beforeAudit?: (no: string) => Promise<void>;

  /** Whether its goods are exceptions from a wider range. */
  excepts: (order: Order) => boolean;
  /** Where the exceptions lie; in `exceptItem` unless given. */
  exceptionsIn?: 'details';
  /** What a new line holds besides its goods. */
  newLine?: (price: number | undefined, goods: PromotedGoods, order: Order) => Partial<LineOf<Order>>;
  /** The fields of one line. Without any, lines can't be opened. */
  lineRows?: (order: Order) => Rows<LineOf<Order>>;
  lineProblem?: (line: LineOf<Order>, order: Order) => string | undefined;
  /** What it gives, in words for the question before its audit. */
  gives: (order: Order) => readonly (string | false)[];
  /** The prices at which the goods that it names are sold then. */
  soldAt?: (line: LineOf<Order>, order: Order) => readonly (number | undefined)[];
  /** The quantity from which a product is sold so, where it has one of its own. */
  startsAt?: (line: LineOf<Order>, order: Order) => number | undefined;
  /** The special price that stands beside the name. */
  linePrice?: (line: LineOf<Order>, order: Order) => number | undefined;

  /** What it gives, and on what: the head of its form. */
  rows: (order: Order) => Rows<Order>;
  /** Further rows about when it runs, and about members. */
  timeRows?: (order: Order) => Rows<Order>;
  memberRows?: (order: Order) => Rows<Order>;
  /** Further rows for what is rarely changed. */
  otherRows?: (order: Order) => Rows<Order>;
  /** What its details say beside dates and times, about members, and about what it gives. */
  headFacts?: (order: Order) => readonly (Fact | false)[];
  memberFacts?: (order: Order) => readonly (Fact | false)[];
  facts: (order: Order) => readonly (Fact | false)[];
  lineFigures: (line: LineOf<Order>, order: Order) => readonly (readonly [string, string] | false)[];
  /** Whether single lines of an audited one can be stopped. */
  stopsLines?: (order: Order) => boolean;
}

/** What is sent of a promotion. */
export const bodyOf = <Order extends Promotion>(
  { wire, body }: Pick<PromotionRules<Order>, 'wire' | 'body'>,
  order: Order,
): WireRecord => ({ ...writePromotion(wire, order), ...body(order) });

/** What it gives on which goods. Their own prices change by themselves, and a colleague may have audited it already. */
export function promiseOf<Order extends Promotion>(rules: PromotionRules<Order>, order: Order): WireRecord {
  const details = order.details.map(({ posVariant: { itemNum, itemGradeNum = 0 }, ...line }) => ({
    ...line,
    posVariant: { itemNum, itemGradeNum },
  }));
  return { ...bodyOf(rules, { ...order, details } as never), state: undefined };
}
