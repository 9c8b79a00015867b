import type { Dayjs } from 'dayjs';

/** Returns the same random numbers each time, so that tests can rely on the data. */
export function seeded(seed: number) {
  let state = seed;
  const next = () => {
    state = (state * 1664525 + 1013904223) % 4294967296;
    return state / 4294967296;
  };
  return {
    next,
    between: (low: number, high: number) => low + Math.floor(next() * (high - low + 1)),
    pick: <Item>(items: readonly Item[]): Item => items[Math.floor(next() * items.length)]!,
  };
}

export type Random = ReturnType<typeof seeded>;

/** Returns random numbers for a day. Without the first ones, which neighbouring seeds share, the days differ. */
export function seededOn(day: Dayjs, seed: number) {
  const random = seeded(seed + day.diff('2020-01-01', 'day'));
  random.next();
  return random;
}
