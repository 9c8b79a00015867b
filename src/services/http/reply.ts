import { $t } from '#/services/text/intl';

/** What every back-office reply carries around its payload; each service keeps the payload under one of three names. */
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

/** The server's own number for what went wrong; 0 when it gave none. */
export const errorCode = (error: unknown): number =>
  error instanceof RequestError ? Number(error.response?.data?.code ?? 0) || 0 : 0;

export const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error ?? ''));

/** What people read when an answer has a form that nobody agreed on. */
export const unreadable = (): string => $t({ defaultMessage: '服务端返回的内容无法识别' });
