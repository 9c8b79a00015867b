import type { KnownFields, NameOf } from './fields';
import type { World } from './world';

/** A request as an area gets it, with the keys of the app, however they are written on the wire. */
export interface Incoming {
  method: string;
  path: string;
  /** The parts of the path that stand for `:names`. */
  params: Record<string, string>;
  query: Record<string, string>;
  // biome-ignore lint/suspicious/noExplicitAny: each call knows the shape of its own body.
  body: any;
  headers: Record<string, string>;
  /** The account of the token. Calls in `open` have none. */
  account: Account;
}

export interface Account {
  userCode: string;
  password: string;
  /** "STORE" or "WHOLESALE": the sign-in that the account uses. */
  kind: 'STORE' | 'WHOLESALE';
  bookCode: string;
  userId: number;
  name: string;
  role: string;
  /** The store-operations back office refuses the account with this code. */
  refusal?: { code: number; msg: string };
  /** The account needs a second factor. */
  mfa?: boolean;
  /** The branches that the user works for; all when absent. */
  branchNums?: number[];
  privileges?: string[];
  /** Its rights at the fund server; all when absent. */
  fundRights?: string[];
  /** Its rights in the online mall and for reports, such as "仪表盘-编辑"; all when absent. */
  mallRights?: string[];
  reports?: string[];
  /** The wholesale client that the user belongs to. */
  clientFid?: string;
}

export interface Handler<Answer = unknown> {
  (incoming: Incoming, world: World): Answer;
  /** The fields that the call knows; none unless given. */
  fields?: KnownFields;
}

/** A request whose query and body hold the named fields. */
export interface Sent<Name extends string> extends Incoming {
  // biome-ignore lint/suspicious/noExplicitAny: each call knows what its fields hold.
  body: Record<Name, any>;
  query: Record<string, string> & { [Other in Name]?: string };
}

/**
 * A call with the fields that it knows, whether they come in the query or in the body. Any other field is refused:
 *
 *     'GET supplier/find': takes(['queryWord', ...PAGE], ({ query }, world) => …)
 */
export const takes = <const Names extends KnownFields, Answer>(
  fields: Names,
  answer: (incoming: Sent<NameOf<Names>>, world: World) => Answer,
): Handler<Answer> & { fields: Names } =>
  Object.assign((incoming: Incoming, world: World) => answer(incoming as Sent<NameOf<Names>>, world), { fields });

/** Changes the answer of a call, such as to the number of the saved document alone. */
export const answers = <Given, Answer>(call: Handler<Given>, change: (given: Given) => Answer): Handler<Answer> =>
  Object.assign((incoming: Incoming, world: World) => change(call(incoming, world)), { fields: call.fields });

/** The fields of every paged list. */
export const PAGE = ['offset', 'limit'] as const;
/** The same for the mall. */
export const MALL_PAGE = ['page_number', 'page_size'] as const;

export interface Area {
  /** The beginning of all its paths. */
  prefix: string;
  /** The member of its replies that holds the payload. "plain" replies have no envelope. */
  payload: 'content' | 'result' | 'data' | 'plain';
  /** Its keys are snake_case on the wire. */
  snake?: boolean;
  /** Handlers by "METHOD rest/of/:the/path". */
  calls: Record<string, Handler>;
  /** Calls that need no token. */
  open?: string[];
  /** Refuses requests about other branches than the account's own. */
  ownBranches?: boolean;
}

export const area = (declared: Area): Area => declared;

/** A refusal, in words for the user. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 1,
    readonly status = 200,
    /** The payload of the refusal, such as what is in the way. */
    readonly found?: unknown,
  ) {
    super(message);
  }
}

/** Whether the account works for a branch. Clients work for none. */
export const worksAt = ({ branchNums, clientFid }: Account, branchNum: number | string): boolean =>
  !clientFid && (!branchNums || branchNums.includes(Number(branchNum)));

/** Refuses accounts that work for none of these branches. */
export function checkBranch(account: Account, ...concerned: (number | string)[]): void {
  if (!concerned.some((branchNum) => worksAt(account, branchNum))) throw new Refusal('您没有该门店的权限', 403, 403);
}

/** The members of an account that hold rights. */
type Rights = 'privileges' | 'fundRights' | 'mallRights' | 'reports';

/** Requests that were sent without the right to them, a line each. They fail their test: the app has to ask first. */
export const refusedRights: string[] = [];

/** Refuses accounts that lack the right. Of several rights one is enough. */
export function checkRight(account: Account, right: string | string[] = [], lie: Rights = 'privileges'): void {
  const wanted = [right].flat();
  const held = account[lie];
  if (!wanted.length || !held || wanted.some((each) => held.includes(each))) return;
  refusedRights.push(`${account.name} lacks ${wanted}`);
  throw new Refusal('您没有该操作的权限', 403, 403);
}

/** Limits a call to accounts with the right. */
export const needs = <Answer>(right: string | string[], call: Handler<Answer>, lie?: Rights): Handler<Answer> =>
  Object.assign(
    (incoming: Incoming, world: World) => {
      checkRight(incoming.account, right, lie);
      return call(incoming, world);
    },
    { fields: call.fields },
  );

interface Order {
  property: string;
  direction: string;
}
/** Sorts rows by the first order, and equal ones by the next. Rows without these properties stay as they are. */
export const inOrder = <Row extends object>(rows: readonly Row[], orders: readonly Order[] = []): Row[] =>
  rows.toSorted((one, other) => {
    for (const { property, direction } of orders) {
      const [first, second] = [one, other].map((row) => (row as Record<string, string | number>)[property] ?? '');
      if (first !== second) return first! < second! === (direction === 'ASC') ? -1 : 1;
    }
    return 0;
  });

/** Sorts rows by the field that a query names, if it names one. */
export const inAskedOrder = <Row extends object>(
  rows: readonly Row[],
  { sortField = '', sortType = '' }: { sortField?: string; sortType?: string },
): Row[] => inOrder(rows, [{ property: sortField, direction: sortType.toUpperCase() }]);

/** Returns a page of a list whose pages are counted from 1. Each service has its own names for the number and the size. */
export function numberedPage<Row>(rows: readonly Row[], asked: object): Row[] {
  const sent = asked as Record<string, unknown>;
  const number = Number(sent.page ?? sent.page_number ?? sent.pageNumber ?? 1);
  const size = Number(sent.size ?? sent.page_size ?? sent.pageSize ?? sent.per_page ?? 20);
  return rows.slice((number - 1) * size, number * size);
}

/** Whether one of the texts holds the typed one, also in small letters. */
export const finds = (wanted = '', texts: (string | undefined)[]): boolean =>
  !wanted || texts.some((text) => text?.toUpperCase().includes(wanted.toUpperCase()));

/** Returns the requested part of a list. */
export const page = <Row>(rows: Row[], { offset = 0, limit = 20 }: { offset?: unknown; limit?: unknown }): Row[] =>
  rows.slice(Number(offset), Number(offset) + Number(limit));
