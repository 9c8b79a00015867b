import type { WireRequest } from '#/services/http/wire';

/** A request before it is sent. Each step returns a copy that is closer to its final form. */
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

/** Returns a header by its name, in any case. */
export const headerOf = (headers: Headers, name: string): string | undefined =>
  Object.entries(headers).find(([other]) => other.toLowerCase() === name.toLowerCase())?.[1];

/** The header value that sends a request for the user of the token. */
export const bearer = (accessToken: string): string => `Bearer ${accessToken}`;

/** Merges headers. Of two values for the same name the second wins. */
export const withHeaders = (headers: Headers, winning: Headers): Headers => {
  const kept = Object.entries(headers).filter(([name]) => headerOf(winning, name) === undefined);
  return { ...Object.fromEntries(kept), ...winning };
};

/** Whether the body is a plain record. Texts, files and multipart forms are sent unchanged. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  Object.prototype.toString.call(value) === '[object Object]';
