/**
 * The moment at which every test begins. What it finds in a week, a month or among lots is there on any other day, too.
 * `TEST_TIME='2027-01-01 00:10' npx jest` tries another one.
 */
const began = new Date(process.env.TEST_TIME ?? '2026-12-24 10:00:00').getTime();

/** How far the machine is from that moment, in milliseconds. */
export const ahead = began - Date.now();

/** Moves the dates of a process or a page; its timers go on as they do. The function is sent to pages, so it stands alone. */
export function moveDates(milliseconds: number): void {
  const Real = Date;
  const now = () => Real.now() + milliseconds;
  globalThis.Date = class extends Real {
    constructor(...given: [number]) {
      if (given.length) super(...given);
      else super(now());
    }
    static override now = now;
  } as DateConstructor;
}
