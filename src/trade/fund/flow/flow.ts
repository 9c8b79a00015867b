import type { CiticFlow, SaobeiFlow } from '#/services/fund/fundFlowService';
import type { Told, Yuan } from '#/services/fund/money';

/** One movement of money as a row shows it, whichever channel has told of it. */
export interface Flow {
  title: string;
  time: string;
  /** Such as "余额 1,200". */
  balance?: string;
  amount: string;
  color: 'in' | 'out';
  memo?: string;
  /** The details that a press on the row opens. A row without them can't be pressed. */
  record?: FlowRecord;
}

/** What the details of a flow show. The text of a payment channel stays as it is. */
export type FlowRecord = { citic: CiticFlow } | { usual: UsualFlow };

/** The fields of a flow at 扫呗, in which other channels' flows are told as well. */
export type UsualFlow = Partial<Omit<SaobeiFlow, 'direction' | 'balance'>> & {
  direction?: '入账' | '出账' | (string & {});
};

export interface FlowQuestion {
  /** Of the signed-in user (`appId`). */
  app_id: string;
  /** The fund account. */
  out_sub_id: string;
  page: number;
  limit: number;
  /** "YYYY-MM-DD"; the same day twice where the channel is asked about a single one. */
  start: string;
  end: string;
  /** The chosen kind of flow. */
  kind?: string;
}

/** A sum of the whole question. */
export type FlowTotal = readonly [name: string, amount: Told<Yuan>, color: Flow['color']];

export interface FlowPage {
  /** With keys from `withRowKeys`. */
  flows: readonly (Flow & { key: string })[];
  /** Where the channel tells them with the page. */
  totals?: readonly FlowTotal[];
}

/** Where flows come from. */
export interface FlowSource {
  /** Of rows in a page. */
  limit: number;
  fetch: (question: FlowQuestion) => Promise<FlowPage>;
}

/** How the flows of an account are asked for and shown: payment channels differ in it. */
export interface Channel {
  /** What its own tab asks about. */
  asks: 'range' | 'day' | 'todayOrYesterday';
  /** The flows as the channel tells them. Without it there is the history alone. */
  own?: FlowSource;
  /** Today's flows, where the details of an account ask or tell of them in another way. */
  today?: FlowSource;
  /**
   * The history that the fund server keeps, on a tab beside them. A page counts days, not flows. With `breakdown` it ends
   * yesterday, and its sums can be opened; with `kinds` it can be narrowed.
   */
  history?: { limit: number; breakdown?: boolean; kinds?: boolean };
  /** What its own flows can be narrowed to. One of them is always chosen. */
  kinds?: readonly string[];
  /** How large the balance stands above either tab. */
  balance: { own?: 'large' | 'small'; history?: 'small' };
  /** The longest range of the history in days, and how many months it reaches back. */
  span?: number;
  months?: number;
}
