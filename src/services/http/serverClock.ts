import { send, type WireReply, type WireRequest } from '#/services/http/wire';

/** The difference between the clocks of service and device, in milliseconds; 0 before the first reply. */
let ahead = 0;

/**
 * Returns the time of the service. Tokens, signatures and searches for recent edits use it, as the clock of the device
 * may be wrong.
 */
export const serverNow = (): number => Date.now() + ahead;

const CHINA = 8 * 3_600_000;

/** Returns the time in the format of the back office, "YYYY-MM-DD HH:mm:ss", which is always the time of China. */
export const serverTime = (): string => new Date(serverNow() + CHINA).toISOString().slice(0, 19).replace('T', ' ');

/**
 * Sets the difference from the date of a reply, which was made between the request and its arrival. The date has no
 * fractions of a second, and browsers may hide it.
 */
function learnFrom({ headers }: WireReply, sentAt: number): void {
  const second = Date.parse(headers.date ?? '');
  // The date of a cached reply is too old.
  if (Number.isNaN(second) || headers.age) return;
  ahead = Math.min(Math.max(ahead, second - Date.now()), second + 1000 - sentAt);
}

const MINUTE = 60_000;

/**
 * Sends a request that is signed with the time of the service. A refused GET is sent again if the reply shows that the
 * time was wrong. Other failures aren't repeated, as some services also refund money by GET.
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
