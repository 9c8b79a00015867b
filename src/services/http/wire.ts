/** A request as it leaves the device. */
export interface WireRequest {
  method: 'GET' | 'POST' | 'PATCH' | 'DELETE' | 'PUT';
  url: string;
  headers: Record<string, string>;
  body?: string | FormData | Blob;
  /** Milliseconds after which the request is given up. */
  timeout?: number;
}

export interface WireReply {
  status: number;
  headers: Record<string, string>;
  text: string;
}

/** Carries one request and brings its reply, whatever the status; rejects when there is none. */
export type Transport = (request: WireRequest) => Promise<WireReply>;

/** The two failures without a reply, in the words that the client's error texts are chosen by. */
export const NETWORK_FAILED = 'Network request failed';
export const NETWORK_TIMED_OUT = 'Network request timed out';

const overFetch: Transport = async ({ method, url, headers, body, timeout }) => {
  const abort = new AbortController();
  const timer = timeout ? setTimeout(() => abort.abort(), timeout) : undefined;
  try {
    const reply = await fetch(url, { method, headers, body, signal: abort.signal });
    return { status: reply.status, headers: Object.fromEntries(reply.headers), text: await reply.text() };
  } catch {
    throw new Error(abort.signal.aborted ? NETWORK_TIMED_OUT : NETWORK_FAILED);
  } finally {
    clearTimeout(timer);
  }
};

let transport = overFetch;

/** Hears of every request that has ended; without a status there was no reply. */
type Witness = (request: WireRequest, status?: number) => void;
let witness: Witness = () => {};

export function onTraffic(listen: Witness): void {
  witness = listen;
}

/** Every request of the app goes through here, also those that don't concern the back office. */
export const send: Transport = async (request) => {
  try {
    const reply = await transport(request);
    witness(request, reply.status);
    return reply;
  } catch (error) {
    witness(request);
    throw error;
  }
};

/** Tests answer requests themselves. */
export function setTransport(other: Transport): void {
  transport = other;
}
