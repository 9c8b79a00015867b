import { send, type WireReply, type WireRequest } from '#/services/http/wire';

/** How far the clock of the service is ahead of the device's, in milliseconds. 0 while no reply has told. */
let ahead = 0;

/** The time of the service. Tokens, signatures and what was edited since a time go by it: clocks of devices may be wrong. */
export const serverNow = (): number => Date.now() + ahead;

const CHINA = 8 * 3_600_000;

/** The same as the back office writes it, "YYYY-MM-DD HH:mm:ss": it keeps the time of China, wherever the device is. */
export const serverTime = (): string => new Date(serverNow() + CHINA).toISOString().slice(0, 19).replace('T', ' ');

/** A reply tells the second in which it was made, between the request and its arrival. Browsers may hide it. */
function learnFrom({ headers }: WireReply, sentAt: number): void {
  const second = Date.parse(headers.date ?? '');
  // What a cache has kept is older than it says.
  if (Number.isNaN(second) || headers.age) return;
  ahead = Math.min(Math.max(ahead, second - Date.now()), second + 1000 - sentAt);
}

const MINUTE = 60_000;

/**
 * Sends what is signed with the time of the service. Where reading was refused and the reply shows that the time was wrong,
 * it is tried once more. Anything else may have been done: some services also pay money back by GET.
 */
export async function sendSigned(sign: () => WireRequest): Promise<WireReply> {
  const before = ahead;
  const sentAt = Date.now();
  const request = sign();
  const reply = await send(request);
  learnFrom(reply, sentAt);
  const isRefused = reply.status === 401 || reply.status === 403;
  return request.method === 'GET' && isRefused && Math.abs(ahead - before) > MINUTE ? send(sign()) : reply;
}
