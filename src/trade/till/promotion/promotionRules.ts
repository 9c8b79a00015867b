import type { FormRow } from '#/components/form/formRows';
import type { Fact } from '#/documents/DocumentRow';
import type { SliceOf } from '#/documents/documentStore';
import type { PromotedGoods, Promotion, PromotionDraft, WireRecord } from '#/trade/till/promotion/promotion';
import { type Wire, writePromotion } from '#/trade/till/promotion/promotionWire';

export type LineOf<Order extends Promotion> = Order['details'][number];

/** The query for a list of promotions. */
interface PromotionQuery {
  keywords: string;
  branches: number[];
  expired: boolean | '';
}

type Rows<Draft> = readonly (FormRow<Draft> | false)[];

/** The differences between the kinds of promotions. */
export interface PromotionRules<Order extends Promotion> {
  /** Used in the names of rights and locks. */
  name: '促销特价' | '超额折扣' | '超量特价';
  folder: 'pos-promote-activities' | 'pos-excess-price' | 'pos-excess-special';
  slice: SliceOf<PromotionDraft<Order>>;
  /** Used in the paths of the calls. */
  object: 'policypromotion' | 'policydiscount' | 'policypromotionquantity';
  wire: Wire;
  /** The fields of a new promotion that only this kind has. */
  begin: Omit<Order, keyof Promotion>;
  /**
   * Returns fields of the save that differ from `writePromotion`, with their names on the wire. Undefined fields aren't
   * sent.
   */
  body: (order: Order) => WireRecord;

  typeName: (order: Order) => string | undefined;
  query: (asked: PromotionQuery) => WireRecord;
  /** The list can leave out expired promotions. */
  knowsExpired?: boolean;
  /** Returns why the app can't show the promotion. */
  refusal?: (order: Order) => string | undefined;
  isHidden?: (order: Order) => boolean;

  /** Returns the first problem of the promotion. */
  problem: (order: Order) => string | undefined;
  /** Returns further problems that only prevent the audit. */
  auditProblem?: (order: Order) => string | undefined;
  /**
   * Checks a saved promotion with the back office. Throws if the audit is refused, or `Stopped` if the user cancels.
   */
  beforeAudit?: (no: string) => Promise<void>;

  /** Returns whether the chosen goods are excluded from a wider range. */
  excepts: (order: Order) => boolean;
  /** The field of the excluded goods. Default: `exceptItem`. */
  exceptionsIn?: 'details';
  /** Returns the fields of a new line in addition to its goods. */
  newLine?: (price: number | undefined, goods: PromotedGoods, order: Order) => Partial<LineOf<Order>>;
  /** The form rows of one line. Without rows lines can't be opened. */
  lineRows?: (order: Order) => Rows<LineOf<Order>>;
  lineProblem?: (line: LineOf<Order>, order: Order) => string | undefined;
  /** Returns texts about the benefits for the question before the audit. */
  gives: (order: Order) => readonly (string | false)[];
  /** Returns the sale prices of a line during the promotion. */
  soldAt?: (line: LineOf<Order>, order: Order) => readonly (number | undefined)[];
  /** Returns the quantity from which the prices apply, if the line has one. */
  startsAt?: (line: LineOf<Order>, order: Order) => number | undefined;
  /** Returns the special price that is shown beside the name. */
  linePrice?: (line: LineOf<Order>, order: Order) => number | undefined;

  /** The form rows about the benefits and the range. */
  rows: (order: Order) => Rows<Order>;
  /** Further form rows about the period and about members. */
  timeRows?: (order: Order) => Rows<Order>;
  memberRows?: (order: Order) => Rows<Order>;
  /** Further form rows for settings that are rarely changed. */
  otherRows?: (order: Order) => Rows<Order>;
  /** Further facts in the details: about the period, about members and about the benefits. */
  headFacts?: (order: Order) => readonly (Fact | false)[];
  memberFacts?: (order: Order) => readonly (Fact | false)[];
  facts: (order: Order) => readonly (Fact | false)[];
  lineFigures: (line: LineOf<Order>, order: Order) => readonly (readonly [string, string] | false)[];
  /** Returns whether single lines of an audited promotion can be stopped. */
  stopsLines?: (order: Order) => boolean;
}

/** Returns the body of a save. */
export const bodyOf = <Order extends Promotion>(
  { wire, body }: Pick<PromotionRules<Order>, 'wire' | 'body'>,
  order: Order,
): WireRecord => ({ ...writePromotion(wire, order), ...body(order) });

/**
 * Returns the fields by which a promotion is compared with the one that was sent or shown. Prices of the goods and the
 * state are left out, as they may have changed since.
 */
export function promiseOf<Order extends Promotion>(rules: PromotionRules<Order>, order: Order): WireRecord {
  const details = order.details.map(({ posVariant: { itemNum, itemGradeNum = 0 }, ...line }) => ({
    ...line,
    posVariant: { itemNum, itemGradeNum },
  }));
  return { ...bodyOf(rules, { ...order, details } as never), state: undefined };
}
