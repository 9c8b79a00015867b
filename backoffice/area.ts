import type { KnownFields, NameOf } from './fields';
import type { World } from './world';

/** A request as an area sees it: keys as the app writes them, whatever the wire looked like. */
export interface Incoming {
  method: string;
  path: string;
  /** What stands in the place of `:names` in the path. */
  params: Record<string, string>;
  query: Record<string, string>;
  // biome-ignore lint/suspicious/noExplicitAny: each call knows the shape of its own body.
  body: any;
  headers: Record<string, string>;
  /** Who asks, by the token; calls that need none have nobody. */
  account: Account;
}

export interface Account {
  userCode: string;
  password: string;
  /** "STORE" or "WHOLESALE", the way in that the account uses. */
  kind: 'STORE' | 'WHOLESALE';
  bookCode: string;
  userId: number;
  name: string;
  /** Refused by the store-operations back office with this code. */
  refusal?: { code: number; msg: string };
  /** Needs a second factor. */
  mfa?: boolean;
  /** The branches that the user works for; all when absent. */
  branchNums?: number[];
  privileges?: string[];
  /** Its rights at the fund server, which lie apart; all when absent. */
  fundRights?: string[];
  /** Those in the online mall and at the reports, such as "仪表盘-编辑"; all when absent. */
  mallRights?: string[];
  reports?: string[];
  /** The wholesale client that the user belongs to. */
  clientFid?: string;
}

export interface Handler<Answer = unknown> {
  (incoming: Incoming, world: World): Answer;
  /** The fields that it knows; without them it knows none. */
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

/** The same call with another answer, such as the number of the saved document alone. */
export const answers = <Given, Answer>(call: Handler<Given>, change: (given: Given) => Answer): Handler<Answer> =>
  Object.assign((incoming: Incoming, world: World) => change(call(incoming, world)), { fields: call.fields });

/** What every list takes that is read page by page. */
export const PAGE = ['offset', 'limit'] as const;
/** The same at the mall. */
export const MALL_PAGE = ['page_number', 'page_size'] as const;

export interface Area {
  /** All its paths begin with this. */
  prefix: string;
  /** Where its replies carry their payload; "plain" replies are no envelopes. */
  payload: 'content' | 'result' | 'data' | 'plain';
  /** Its keys are snake_case on the wire. */
  snake?: boolean;
  /** "METHOD rest/of/:the/path" to what answers it. */
  calls: Record<string, Handler>;
  /** Calls that need no token. */
  open?: string[];
  /** Answers about the user's own branches only. */
  ownBranches?: boolean;
}

export const area = (declared: Area): Area => declared;

/** An answer in the negative, in words for the user. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 1,
    readonly status = 200,
    /** What is in the way, as the payload of the reply. */
    readonly found?: unknown,
  ) {
    super(message);
  }
}

/** Clients work for no branch. */
export const worksAt = ({ branchNums, clientFid }: Account, branchNum: number | string): boolean =>
  !clientFid && (!branchNums || branchNums.includes(Number(branchNum)));

/** Lets nobody pass who doesn't work for any of these branches. */
export function checkBranch(account: Account, ...concerned: (number | string)[]): void {
  if (!concerned.some((branchNum) => worksAt(account, branchNum))) throw new Refusal('您没有该门店的权限', 403, 403);
}

/** Where an account's rights lie. */
type Rights = 'privileges' | 'fundRights' | 'mallRights' | 'reports';

/** Requests of people who lack the right, a line each. They fail the test that sent them: the app has to ask before. */
export const refusedRights: string[] = [];

/** Lets nobody pass who lacks the right, or all of several. */
export function checkRight(account: Account, right: string | string[] = [], lie: Rights = 'privileges'): void {
  const wanted = [right].flat();
  const held = account[lie];
  if (!wanted.length || !held || wanted.some((each) => held.includes(each))) return;
  refusedRights.push(`${account.name} lacks ${wanted}`);
  throw new Refusal('您没有该操作的权限', 403, 403);
}

/** A call for those who hold the right. */
export const needs = <Answer>(right: string | string[], call: Handler<Answer>, lie?: Rights): Handler<Answer> =>
  Object.assign(
    (incoming: Incoming, world: World) => {
      checkRight(incoming.account, right, lie);
      return call(incoming, world);
    },
    { fields: call.fields },
  );

/** The part of a list that was asked for. */
export const page = <Row>(rows: Row[], { offset = 0, limit = 20 }: { offset?: unknown; limit?: unknown }): Row[] =>
  rows.slice(Number(offset), Number(offset) + Number(limit));
