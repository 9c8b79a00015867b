import type { CiticFlow, SaobeiFlow } from '#/services/fund/fundFlowService';
import type { Told, Yuan } from '#/services/fund/money';

/** One movement of money, in the same form for every channel. */
export interface Flow {
  title: string;
  time: string;
  /** A text such as "余额 1,200". */
  balance?: string;
  amount: string;
  color: 'in' | 'out';
  memo?: string;
  /** The details to open. A row without them can't be pressed. */
  record?: FlowRecord;
}

/** The details of a flow. Texts of the payment channel are shown as they come. */
export type FlowRecord = { citic: CiticFlow } | { usual: UsualFlow };

/** The fields of a flow at 扫呗. Flows of other channels are converted to them. */
export type UsualFlow = Partial<Omit<SaobeiFlow, 'direction' | 'balance'>> & {
  direction?: '入账' | '出账' | (string & {});
};

export interface FlowQuestion {
  /** The `appId` of the signed-in user. */
  app_id: string;
  /** The fund account. */
  out_sub_id: string;
  page: number;
  limit: number;
  /** "YYYY-MM-DD". The same day twice for channels that take a single day. */
  start: string;
  end: string;
  /** The chosen kind of flow. */
  kind?: string;
}

/** A sum over all flows of the query. */
export type FlowTotal = readonly [name: string, amount: Told<Yuan>, color: Flow['color']];

export interface FlowPage {
  /** With keys from `withRowKeys`. */
  flows: readonly (Flow & { key: string })[];
  /** Absent where the channel doesn't send sums with the page. */
  totals?: readonly FlowTotal[];
}

/** The call for flows, and the size of its pages. */
export interface FlowSource {
  /** Rows of a page. */
  limit: number;
  fetch: (question: FlowQuestion) => Promise<FlowPage>;
}

/** How the flows of a payment channel are read and shown. */
export interface Channel {
  /** The period that the channel's own tab asks for. */
  asks: 'range' | 'day' | 'todayOrYesterday';
  /** Flows from the channel itself. Without them there is only the history. */
  own?: FlowSource;
  /** Today's flows, for channels that read or show them otherwise in the details of an account. */
  today?: FlowSource;
  /**
   * The history at the fund server, on a second tab. A page counts days, not flows. With `breakdown` it ends yesterday,
   * and its sums can be opened; with `kinds` it can be filtered.
   */
  history?: { limit: number; breakdown?: boolean; kinds?: boolean };
  /** Kinds by which the channel's own flows are filtered. One of them is always chosen. */
  kinds?: readonly string[];
  /** The size of the balance above each tab. */
  balance: { own?: 'large' | 'small'; history?: 'small' };
  /** The longest period of the history in days, and how many months back it can start. */
  span?: number;
  months?: number;
}
