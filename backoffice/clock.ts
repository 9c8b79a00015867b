const pad = (number: number) => String(number).padStart(2, '0');

export const DAY = 86_400_000;

/** A moment as the back office writes it, "YYYY-MM-DD HH:mm:ss". */
export function stamp(moment: number): string {
  const at = new Date(moment);
  const day = `${at.getFullYear()}-${pad(at.getMonth() + 1)}-${pad(at.getDate())}`;
  return `${day} ${pad(at.getHours())}:${pad(at.getMinutes())}:${pad(at.getSeconds())}`;
}

/** How long the day of a moment has lasted. */
export const sinceMidnight = (moment: number): number => moment - new Date(moment).setHours(0, 0, 0, 0);

/** The given time of day, some days before a moment. */
export const before = (moment: number, days: number, time: string): string =>
  `${stamp(moment - days * DAY).slice(0, 10)} ${time}`;

/** Moves the dates of a process or a page, but not its timers. Pages get the source, so it uses nothing outside. */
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
