import type { WireRequest } from '#/services/http/wire';

/** A request on its way out: each step hands on a copy that is closer to what goes over the wire. */
export interface OutboundRequest {
  method: WireRequest['method'];
  /** Without the gateway's address; begins with the prefix of a service. */
  path: string;
  params?: object;
  body?: unknown;
  headers: Record<string, string>;
  timeout?: number;
  onProgress?: WireRequest['onProgress'];
}

export type OutboundStep = (request: OutboundRequest) => OutboundRequest | Promise<OutboundRequest>;

type Headers = Record<string, string>;

/** Header names are the same in any case. */
export const headerOf = (headers: Headers, name: string): string | undefined =>
  Object.entries(headers).find(([other]) => other.toLowerCase() === name.toLowerCase())?.[1];

/** How a request names the user that it is sent for. */
export const bearer = (accessToken: string): string => `Bearer ${accessToken}`;

/** Lays headers over others: a name that both carry keeps the second value. */
export const withHeaders = (headers: Headers, winning: Headers): Headers => {
  const kept = Object.entries(headers).filter(([name]) => headerOf(winning, name) === undefined);
  return { ...Object.fromEntries(kept), ...winning };
};

/** Records hold fields to read and keys to convert; texts, files and multipart forms travel as they are. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]';
