import { $t } from '#/services/text/intl';

/** The envelope of every back-office reply. Each service has its payload under one of three names. */
export interface ResponseEnvelope {
  /** 0 is success; some services send it as text. */
  code?: number | string | null;
  msg?: string;
  message?: string;
  content?: unknown;
  result?: unknown;
  data?: unknown;
}

export interface Reply<Body = ResponseEnvelope> {
  status: number;
  headers: Record<string, string>;
  data: Body;
}

/** A request that failed, with a message fit to be shown, and the reply where there was one. */
export class RequestError extends Error {
  override name = 'RequestError';
  constructor(
    message: string,
    readonly response?: Reply,
  ) {
    super(message);
  }
}

/** Whether a service has waited in vain for another one, which may have done its work all the same. */
export const saysTimeout = ({ data }: Reply): boolean =>
  /timed? ?out|(请求|响应|服务)超时/i.test(data?.msg || data?.message || '');

/**
 * Whether the request may have been carried out: the reply was lost, can't be read, or the server failed. A refusal has
 * a code or a text.
 */
export function isUnanswered(error: unknown): boolean {
  if (!(error instanceof RequestError)) return false;
  if (!error.response) return true;
  const { status, data } = error.response;
  const isUnread =
    status < 300 && (Number(data?.code ?? Number.NaN) === 0 || !(data?.code || data?.msg || data?.message));
  return status >= 500 || isUnread || saysTimeout(error.response);
}

/** Returns the server's number of the error, or 0 without one. */
export const errorCode = (error: unknown): number =>
  error instanceof RequestError ? Number(error.response?.data?.code ?? 0) || 0 : 0;

/** The first words of the back office when it no longer knows the user of a token. */
const UNKNOWN_USER = '用户信息已失效';
export const saysUnknownUser = (words: string | undefined): boolean => !!words?.startsWith(UNKNOWN_USER);

/** Whether a request failed because its token is no longer accepted. */
export const isTokenRefused = (error: unknown): boolean =>
  error instanceof RequestError && (error.response?.status === 401 || saysUnknownUser(error.message));

/** The text for a reply in an unknown form. */
export const unreadable = (): string => $t({ defaultMessage: '服务端返回的内容无法识别' });

/** The text for a lost or slow network. */
export const noNetwork = (): string => $t({ defaultMessage: '网络连接异常，请检查网络' });

/** Errors of the JavaScript engine or of a library, such as "Cannot read properties of null", aren't shown to users. */
const isOfEngine = (error: unknown): boolean =>
  [TypeError, SyntaxError, RangeError].some((kind) => error instanceof kind) ||
  (error instanceof Error && error.message.startsWith('[big.js]'));

/** The browser couldn't load a part of the app, or the modules that it shares with others. */
const isOfLoader = (error: unknown): boolean =>
  error instanceof Error &&
  (error.name === 'AsyncRequireError' || error.message.startsWith('Requiring unknown module'));

/** Returns the text about an error for users. */
export function messageOf(error: unknown): string {
  if (isOfEngine(error)) return unreadable();
  if (isOfLoader(error)) return noNetwork();
  return error instanceof Error ? error.message : String(error ?? '');
}
