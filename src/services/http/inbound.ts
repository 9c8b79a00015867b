import { processError } from '#/services/diagnostics/crashReport';
import { isWholesale } from '#/services/http/bodyEncoding';
import type { OutboundRequest } from '#/services/http/outbound';
import {
  noNetwork,
  type Reply,
  RequestError,
  type ResponseEnvelope,
  saysUnknownUser,
  unreadable,
} from '#/services/http/reply';
import { fromWholesale } from '#/services/http/wholesaleKeys';
import { NETWORK_FAILED, NETWORK_TIMED_OUT, type WireReply } from '#/services/http/wire';
import { $t } from '#/services/text/intl';

/** Asks the user to sign in again. Without a text the app's own is shown. */
type AskToSignInAgain = (text?: string) => void;

/** Replies to the token call have a form of their own, and its caller words the failures. */
const isTokenCall = ({ path }: OutboundRequest) => path.endsWith('/oauth/token');

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

export function readReply({ status, headers, text }: WireReply, request: OutboundRequest): Reply {
  const body = parsed(text);
  return { status, headers, data: (isWholesale(request) ? fromWholesale(body) : body) as ResponseEnvelope };
}

/** An exception of a service, as "java.lang.NullPointerException: null" with its stack trace, or "Read timed out". */
const isException = (reason: string) =>
  /\b(\w+\.)+\w*(Exception|Error)\b|\btimed out\b/.test(reason) && !/\p{Script=Han}/u.test(reason);

/** Services join several reasons with HTML line breaks, and may repeat one or send null. Exceptions say nothing to users. */
function readable(words: string | null | undefined): string {
  const reasons = String(words ?? '').split(/<br *\/?>/);
  return [...new Set(reasons.map((reason) => reason.trim()))]
    .filter((reason) => reason && !isException(reason))
    .join('\n');
}

/** A network that wants a sign-in of its own, or a proxy, answers with a page in place of data. */
const isPage = ({ data }: Reply) => typeof data === 'string' && /^\s*</.test(data);

const notNow = (status: number | string) =>
  $t({ defaultMessage: '请求失败，请稍后再试（状态码{status}）' }, { status });

/** Returns a successful reply, and throws one whose envelope reports an error. */
export function commonResInterceptor(reply: Reply, request: OutboundRequest, ask: AskToSignInAgain): Reply {
  const { code, msg, message } = reply.data ?? {};
  // An empty code and null read as 0, a missing one doesn't.
  const passes = isTokenCall(request) ? code !== -1 : Number(code) === 0;
  if (passes) return reply;
  const words = readable(msg || message);
  if (saysUnknownUser(words)) ask(msg);
  const unsaid = () => (code ? notNow(code) : isPage(reply) ? noNetwork() : unreadable());
  throw new RequestError(words || unsaid(), reply);
}

/** Returns the error for a request without a reply, or with an error status. */
export function commonResErrorInterceptor(
  error: RequestError,
  request: OutboundRequest,
  baseURL: string,
  ask: AskToSignInAgain,
): RequestError {
  if (isTokenCall(request)) return error;
  const status = error.response?.status;
  if (status === 401) {
    const { method, path, params } = request;
    processError(error, '401 unauthorized', { time: Date.now(), method, baseURL, url: path, params });
    ask();
  }
  const words = wordsFor(status, error);
  return words ? new RequestError(words, error.response) : error;
}

function wordsFor(status: number | undefined, error: RequestError): string | undefined {
  if (status === 503)
    return $t({ defaultMessage: '抱歉，服务端暂时无法响应您的请求。请稍后重新打开APP再试下(code 503)。' });
  if (!status) return networkWords(error);
  const said = readable(error.response?.data?.msg);
  if (said) return said;
  if (status === 401) return $t({ defaultMessage: '用户凭证已失效，请重新登录' });
  if (status === 413) return $t({ defaultMessage: '提交的内容过大，请减少后再试' });
  // Too many requests, or a service that is being restarted.
  if (status === 429 || status >= 500) return notNow(status);
  return status === 403 ? $t({ defaultMessage: '您没有权限操作' }) : undefined;
}

/** Returns the text for a lost or slow network, and undefined for other failures. */
export const networkWords = ({ message }: Error): string | undefined =>
  message === NETWORK_FAILED || message === NETWORK_TIMED_OUT ? noNetwork() : undefined;
