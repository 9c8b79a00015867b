import { encodeBody, isWholesale } from '#/services/http/bodyEncoding';
import { encodeForm } from '#/services/http/formEncoding';
import { commonResErrorInterceptor, commonResInterceptor, readReply } from '#/services/http/inbound';
import { bearer, headerOf, type OutboundRequest, type OutboundStep } from '#/services/http/outbound';
import { messageOf, type Reply, RequestError, type ResponseEnvelope } from '#/services/http/reply';
import { addServiceHeaders } from '#/services/http/serviceHeaders';
import { limitTime } from '#/services/http/timeLimit';
import { transportAdapter } from '#/services/http/transportAdapter';
import { toWholesaleQuery } from '#/services/http/wholesaleKeys';
import type { WireReply, WireRequest } from '#/services/http/wire';
import type { UserEnv } from '#/services/platform/appEnvironment';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export interface RequestOptions {
  params?: object;
  headers?: Record<string, string>;
  timeout?: number;
  /** Receives the sent share of the body, from 0 to 1. */
  onProgress?: WireRequest['onProgress'];
}

export interface HttpClient {
  get<Body = ResponseEnvelope>(path: string, options?: RequestOptions): Promise<Reply<Body>>;
  /** `data` is the body. */
  delete<Body = ResponseEnvelope>(path: string, options?: RequestOptions & { data?: unknown }): Promise<Reply<Body>>;
  post<Body = ResponseEnvelope>(path: string, body?: unknown, options?: RequestOptions): Promise<Reply<Body>>;
  patch<Body = ResponseEnvelope>(path: string, body?: unknown, options?: RequestOptions): Promise<Reply<Body>>;
  /** Adds a last step before requests are sent. */
  use: (step: OutboundStep) => void;
}

/** The steps of every request, in this order. The token is added last by `intercept`. */
const outbound = new Set<OutboundStep>([addServiceHeaders, encodeBody, limitTime]);

let baseURL = '';

/** Requests go to the gateway of the account set. */
export function setRequestsUrl({ gateway }: Pick<UserEnv, 'gateway'>): void {
  baseURL = gateway;
}

let ask = (_text: string): void => {};

/** Sets the dialog that asks the user to sign in again. This layer can't draw one. */
export function onSignInAgain(question: (text: string) => void): void {
  ask = question;
}

export const askToSignInAgain = (text?: string): void =>
  ask(text || $t({ defaultMessage: '用户凭证已失效，请重新登录' }));

async function exchange(asked: OutboundRequest): Promise<Reply> {
  let request = asked;
  for (const step of outbound) request = await step(request);

  /** A late refusal of an older token doesn't concern the user who is signed in now. */
  const askUser = (text?: string) => {
    if (headerOf(request.headers, 'Authorization') === bearer(getSession().login.access_token)) askToSignInAgain(text);
  };
  const failed = (message: string, reply?: Reply) =>
    commonResErrorInterceptor(new RequestError(message, reply), request, baseURL, askUser);

  let answer: WireReply;
  try {
    answer = await transportAdapter(onTheWire(request));
  } catch (error) {
    throw failed(messageOf(error));
  }
  const reply = readReply(answer, request);
  if (reply.status >= 200 && reply.status < 300) return commonResInterceptor(reply, request, askUser);
  throw failed($t({ defaultMessage: '请求失败，状态码{status}' }, { status: reply.status }), reply);
}

function onTheWire(request: OutboundRequest): WireRequest & { query: string } {
  const { method, path, params = {}, headers, body, timeout, onProgress } = request;
  const query = encodeForm(isWholesale(request) ? toWholesaleQuery(params) : params, 'brackets');
  // Some paths begin without a slash, so they don't get the headers for the prefix of their service.
  const url = path.startsWith('/') ? baseURL + path : `${baseURL}/${path}`;
  return { method, url, query, headers, body: body as WireRequest['body'], timeout, onProgress };
}

const sender =
  (method: WireRequest['method']) =>
  <Body>(path: string, body?: unknown, { params, headers = {}, ...rest }: RequestOptions = {}) =>
    exchange({ method, path, params, body, headers, ...rest }) as Promise<Reply<Body>>;

/** Sends all requests to the back office. */
export const request: HttpClient = {
  get: (path, options) => sender('GET')(path, undefined, options),
  delete: (path, { data, ...options } = {}) => sender('DELETE')(path, data, options),
  post: sender('POST'),
  patch: sender('PATCH'),
  use: (step) => void outbound.add(step),
};
