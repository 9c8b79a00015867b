import { sendSigned, serverNow } from '#/services/http/serverClock';
import { setTransport } from '#/services/http/wire';

const MINUTE = 60_000;
const difference = () => serverNow() - Date.now();
// The clock stands still between its readings.
beforeEach(() => void jest.useFakeTimers());

/** A service with a fast clock, which refuses requests with other times. */
function serviceAhead(by: number, tells = true) {
  const times: number[] = [];
  setTransport(async (request) => {
    const time = Number(request.headers.time);
    times.push(time);
    const now = Date.now() + by;
    const isRefused = Math.abs(time - now) > 5 * MINUTE;
    const headers: Record<string, string> = tells ? { date: new Date(now).toUTCString() } : {};
    return { status: isRefused ? 403 : 200, headers, text: '' };
  });
  return times;
}
const ask = (method: 'GET' | 'POST') =>
  sendSigned(() => ({ method, url: '/', headers: { time: String(serverNow()) } }));

test('the time is learnt from replies, and only what reads is sent again', async () => {
  serviceAhead(0);
  await ask('GET');
  expect(difference()).toBe(0);

  const hidden = serviceAhead(10 * MINUTE, false);
  expect((await ask('GET')).status).toBe(403);
  expect([hidden.length, difference()]).toEqual([1, 0]);

  const slow = serviceAhead(10 * MINUTE);
  expect((await ask('GET')).status).toBe(200);
  expect(slow).toHaveLength(2);
  expect(Math.abs(difference() - 10 * MINUTE)).toBeLessThan(1500);

  // The user corrects the clock of the device.
  const right = serviceAhead(0);
  expect((await ask('POST')).status).toBe(403);
  expect(right).toHaveLength(1);
  expect((await ask('POST')).status).toBe(200);
  expect(Math.abs(difference())).toBeLessThan(1500);
});

test('what was done isn’t asked for again, though the clock has jumped meanwhile', async () => {
  serviceAhead(0);
  await ask('POST');
  const jumped = serviceAhead(3 * MINUTE);
  expect((await ask('GET')).status).toBe(200);
  expect(jumped).toHaveLength(1);
});
