import md5 from 'blueimp-md5';
import type { Transport, WireReply, WireRequest } from '#/services/http/wire';
import { REQUEST_SIGNER_KEY, TEST_REQUEST_SIGNER_KEY } from '#/services/platform/buildConfig';
import { type Account, type Area, checkBranch, type Handler, Refusal } from './area';
import { areas } from './areaList';
import { readBody, readForm, toCamel, toSnake } from './body';
import { fixedFields, refusedFields, unknownFields, watched } from './fields';
import { withNulls } from './nulls';
import { createWorld } from './world';

/** A logged request, for tests. */
export interface LoggedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  body: unknown;
  headers: Record<string, string>;
  /** The fields that the answer has read. */
  heeded: Set<string>;
}

/** A fault that tests add. It is removed after the given number of times. */
export interface Fault {
  /** A part of the paths with the fault; all when absent. */
  path?: string;
  /** The method, for paths that are both read and changed; all when absent. */
  method?: WireRequest['method'];
  /** How many requests fail; all when absent. */
  times?: number;
  /** Delays the answer, in milliseconds. */
  delay?: number;
  /** Delays the answer until the promise is settled. */
  until?: Promise<unknown>;
  /** Breaks the connection before the request arrives, or after it was carried out. */
  drop?: 'request' | 'reply';
  /** Breaks the connection at once, or lets the gateway time out, and carries the request out later by this time. */
  late?: number;
  status?: number;
  /** Replaces the real reply. */
  reply?: object;
}

interface Options {
  /** The address of the gateway in the configuration. */
  url?: string;
  /** Tests may replace `Date` later, so it is looked up at each call. */
  now?: () => number;
}

interface Route {
  area: Area;
  handler: Handler;
  open: boolean;
}

/** Routes by their exact path, and those with `:names`. */
const exact = new Map<string, Route>();
const patterns: { pattern: RegExp; route: Route }[] = [];
for (const area of areas) {
  for (const [call, handler] of Object.entries(area.calls)) {
    const [method, path] = call.split(' ') as [string, string];
    const full = `${method} ${area.prefix}${path}`;
    const route = { area, handler, open: !!area.open?.includes(call) };
    if (!path.includes(':')) exact.set(full, route);
    else
      patterns.push({
        pattern: new RegExp(`^${full.replaceAll('.', '\\.').replace(/:(\w+)/g, '(?<$1>[^/]*)')}$`),
        route,
      });
  }
}

/** Returns the handler for "METHOD /path", and the values in the path. */
function findRoute(call: string): { route: Route; params: Record<string, string> } | undefined {
  const known = exact.get(call);
  if (known) return { route: known, params: {} };
  for (const { pattern, route } of patterns) {
    const match = pattern.exec(call);
    if (match) {
      const parts = Object.entries(match.groups ?? {}).map(([name, part]) => [name, decodeURIComponent(part)]);
      return { route, params: Object.fromEntries(parts) };
    }
  }
  return undefined;
}

const reply = (status: number, body: unknown): WireReply => ({
  status,
  headers: { 'content-type': 'application/json; charset=utf-8' },
  text: JSON.stringify(body),
});

/** Sends a general error, and logs the cause for developers. */
function failed(status: number, why: string, error?: unknown): WireReply {
  console.error(...[why, error].filter(Boolean));
  return reply(status, { code: status, msg: '系统繁忙，请稍后再试' });
}

const nobody = {} as Account;

/** Whether a request has a valid signature that isn't too old. */
function isSigned(headers: Record<string, string>, now: number): boolean {
  const { 'x-sign-timestamp': timestamp = '', 'x-sign-nonce': nonce = '', 'x-sign': sign } = headers;
  const keys = [REQUEST_SIGNER_KEY, TEST_REQUEST_SIGNER_KEY];
  return (
    Math.abs(now - Number(timestamp)) < 600_000 &&
    keys.some((key) => sign === md5(timestamp + nonce + key).toUpperCase())
  );
}

/** A small back office in memory, with the wire formats and the checks of the real one. */
export function createBackOffice({ url = 'http://back.office', now = () => Date.now() }: Options = {}) {
  const world = createWorld(now, url);
  const requests: LoggedRequest[] = [];
  const faults: Fault[] = [];

  function takeFault({ url: address, method }: WireRequest): Fault | undefined {
    const fault = faults.find(
      (each) => (!each.path || address.includes(each.path)) && (!each.method || each.method === method),
    );
    if (fault?.times !== undefined && --fault.times <= 0) faults.splice(faults.indexOf(fault), 1);
    return fault;
  }

  /** Converts a request for the log, with the keys of the app. */
  function read({ method, url: address, headers: sent, body }: WireRequest) {
    const { pathname, search } = new URL(address, url);
    const path = decodeURI(pathname);
    const headers = Object.fromEntries(Object.entries(sent).map(([name, value]) => [name.toLowerCase(), value]));
    const found = findRoute(`${method} ${pathname}`);
    const asApp = (value: unknown) => (found?.route.area.snake ? toCamel(value) : value);
    const query = asApp(readForm(search.slice(1))) as Record<string, string>;
    const content = asApp(readBody(body, headers['content-type']));
    return { found, logged: { method, path, query, body: content, headers, heeded: new Set<string>() } };
  }

  async function answer({ found, logged }: ReturnType<typeof read>): Promise<WireReply> {
    const { method, path, headers, heeded } = logged;
    if (!found) return failed(404, `${method} ${path} is unknown to the stand-in back office (see areaList.ts)`);
    const { route, params } = found;
    const { payload, prefix, snake, ownBranches } = route.area;
    if (!prefix.startsWith('/out/') && !isSigned(headers, now())) return reply(403, { code: 403, msg: '签名错误' });
    const account = world.tokens.whoHas(headers.authorization?.replace('Bearer ', '') ?? '');
    if (!account && !route.open) return reply(401, { code: 401, msg: '用户凭证已失效，请重新登录' });

    const known = route.handler.fields ?? [];
    const unknown = unknownFields([logged.query, logged.body], known);
    if (unknown.length) {
      const why = `${method} ${path} doesn't know the field ${unknown.join(', ')}`;
      refusedFields.push(why);
      return failed(400, why);
    }
    for (const name of fixedFields(known)) heeded.add(name);

    try {
      if (account && ownBranches)
        for (const branchNum of headers['x-branch-nums']?.split(',') ?? []) checkBranch(account, branchNum);
      const result = await route.handler(
        {
          ...logged,
          params,
          query: watched(logged.query, heeded),
          body: watched(logged.body ?? {}, heeded),
          account: account ?? nobody,
        },
        world,
      );
      if (payload === 'plain') return reply(200, result);
      return reply(200, withNulls({ code: 0, msg: '', [payload]: snake ? toSnake(result) : result }));
    } catch (error) {
      if (error instanceof Refusal)
        return reply(error.status, { code: error.code, msg: error.message, [payload]: error.found });
      return failed(500, `${method} ${path}`, error);
    }
  }

  const handle: Transport = async (request) => {
    const fault = takeFault(request);
    if (fault?.delay) await new Promise((resolve) => setTimeout(resolve, fault.delay));
    await fault?.until;
    if (fault?.drop === 'request') throw new Error('Network request failed');
    const arrived = read(request);
    requests.push(arrived.logged);
    if (fault?.late) setTimeout(() => void answer(arrived), fault.late);
    if (fault?.reply) return reply(fault.status ?? 200, fault.reply);
    if (fault?.status) return reply(fault.status, {});
    if (fault?.late) throw new Error('Network request failed');
    const answered = await answer(arrived);
    if (fault?.drop === 'reply') throw new Error('Network request failed');
    return answered;
  };

  return { url, handle, world, requests, faults };
}

export type BackOffice = ReturnType<typeof createBackOffice>;
