import Big from 'big.js';

// Products are exact, quotients have 15 decimals.
Big.DP = 15;

/**
 * The four ways of rounding in this business: `half` half away from zero, `halfUp` half towards positive infinity, `up`
 * away from zero, `down` towards zero.
 */
export type RoundMode = 'half' | 'halfUp' | 'up' | 'down';

const MODES: Record<Exclude<RoundMode, 'halfUp'>, 0 | 1 | 3> = { half: 1, up: 3, down: 0 };

const SCALE = 10_000;

/** Returns a number with up to four decimals as a whole number of ten-thousandths, for fast exact calculations. */
const scaled = (value: unknown): number | undefined => {
  if (typeof value !== 'number') return undefined;
  const whole = Math.round(value * SCALE);
  return Math.abs(whole) < 1e15 && whole / SCALE === value ? whole : undefined;
};

/** Rounds on the decimal digits as written, so 1.005 with two digits is 1.01. */
export function round(value: Big.BigSource, digits: number, mode: RoundMode = 'half'): number {
  const whole = scaled(value);
  // The number has no more decimals than wanted.
  if (whole !== undefined && whole % 10 ** Math.max(0, 4 - digits) === 0) return value as number;
  const exact = new Big(value);
  if (mode === 'halfUp')
    return exact.round(digits, exact.lt(0) && isHalf(exact, digits) ? MODES.down : MODES.half).toNumber();
  return exact.round(digits, MODES[mode]).toNumber();
}

const isHalf = (exact: Big, digits: number): boolean =>
  exact.minus(exact.round(digits, MODES.down)).abs().times(new Big(10).pow(digits)).eq(0.5);

/**
 * Returns the nearest multiple: above, below, or on either side. Without a multiple the value stays, and so does one
 * that is a multiple. The quotient is rounded first, so that 1 counts as three times a third, which has endless digits.
 */
export function toMultiple(value: Big.BigSource, multiple: Big.BigSource, mode: keyof typeof MODES): number {
  if (!Number(multiple)) return Number(value);
  const times = new Big(value).div(multiple).round(6);
  const whole = times.round(0, MODES[mode]);
  return whole.eq(times) && !whole.eq(0) ? Number(value) : whole.times(multiple).toNumber();
}

/** Adds numbers and texts with numbers. Other values count as 0. */
export const sum = (values: Iterable<unknown>): number => {
  let whole = 0;
  let rest = new Big(0);
  for (const value of values) {
    const part = scaled(value);
    if (part !== undefined && Number.isSafeInteger(whole + part)) whole += part;
    else if (Number.isFinite(Number(value))) rest = rest.plus(Number(value));
  }
  return rest.eq(0) ? whole / SCALE : rest.plus(new Big(whole).div(SCALE)).toNumber();
};

export const difference = (a: Big.BigSource, b: Big.BigSource): number => new Big(a).minus(b).toNumber();
export const product = (a: Big.BigSource, b: Big.BigSource): number => {
  const whole = (scaled(a) ?? Number.NaN) * (scaled(b) ?? Number.NaN);
  return Number.isSafeInteger(whole) ? whole / SCALE ** 2 : new Big(a).times(b).toNumber();
};
export const quotient = (a: Big.BigSource, b: Big.BigSource): number => new Big(a).div(b).toNumber();
