/** A request as it leaves the device. */
export interface WireRequest {
  method: 'GET' | 'POST' | 'PATCH' | 'DELETE';
  url: string;
  headers: Record<string, string>;
  body?: string | FormData | Blob;
  /** Milliseconds after which the request is given up. */
  timeout?: number;
  /** Receives the sent share of the body, from 0 to 1. */
  onProgress?: (share: number) => void;
}

export interface WireReply {
  status: number;
  headers: Record<string, string>;
  text: string;
}

/** Sends one request and returns its reply, whatever the status. Rejects without a reply. */
export type Transport = (request: WireRequest) => Promise<WireReply>;

/** The texts of the two failures without a reply. The client chooses its error texts by them. */
export const NETWORK_FAILED = 'Network request failed';
export const NETWORK_TIMED_OUT = 'Network request timed out';

/** The time limit of browsers. Android would wait for ever after the network is lost, and keep "请稍等" on the screen. */
const ENDLESS = 300_000;

/** The last requests of a page that is being closed must outlive it. Browsers limit the size of such requests. */
let isClosing = false;
globalThis.addEventListener?.('pagehide', ({ persisted }) => {
  isClosing = !persisted;
});

const overFetch: Transport = async ({ method, url, headers, body, timeout = ENDLESS }) => {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), timeout);
  try {
    const reply = await fetch(url, { method, headers, body, signal: abort.signal, keepalive: isClosing });
    return { status: reply.status, headers: Object.fromEntries(reply.headers), text: await reply.text() };
  } catch {
    throw new Error(abort.signal.aborted ? NETWORK_TIMED_OUT : NETWORK_FAILED);
  } finally {
    clearTimeout(timer);
  }
};

/** A film may take minutes to upload. The request only ends if nothing was sent for this long. */
const STANDSTILL = 60_000;

/** `fetch` reports no progress of an upload. */
const withProgress: Transport = ({ method, url, headers, body, timeout = STANDSTILL, onProgress }) =>
  new Promise((resolve, reject) => {
    const sending = new XMLHttpRequest();
    let timer: ReturnType<typeof setTimeout>;
    const isMoving = () => {
      clearTimeout(timer);
      timer = setTimeout(() => {
        sending.abort();
        reject(new Error(NETWORK_TIMED_OUT));
      }, timeout);
    };
    sending.open(method, url);
    for (const [name, value] of Object.entries(headers)) sending.setRequestHeader(name, value);
    sending.upload.onprogress = ({ loaded, total }) => {
      isMoving();
      onProgress?.(total ? loaded / total : 0);
    };
    sending.onload = () => resolve({ status: sending.status, headers: {}, text: sending.responseText });
    sending.onerror = () => reject(new Error(NETWORK_FAILED));
    sending.onloadend = () => clearTimeout(timer);
    isMoving();
    sending.send(body as XMLHttpRequestBodyInit);
  });

let transport: Transport = (request) => (request.onProgress ? withProgress : overFetch)(request);

/** Is called after every request. Without a status there was no reply. */
type Witness = (request: WireRequest, status?: number) => void;
let witness: Witness = () => {};

export function onTraffic(listen: Witness): void {
  witness = listen;
}

/** Sends every request of the app, also those to other services than the back office. */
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
