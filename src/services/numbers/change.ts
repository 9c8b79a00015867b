import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { difference, product, quotient } from '#/services/numbers/round';

export type Direction = 'up' | 'down' | 'same';

/** Where a figure has gone; nothing is said of a change that nobody knows. */
export const directionOf = (change: number): Direction | undefined =>
  change > 0 ? 'up' : change < 0 ? 'down' : change === 0 ? 'same' : undefined;

/** By how much a figure has changed. The rate, in percent of what it was, has the sign of the difference also after a loss. */
export function changeOf(now: number, before: number) {
  const change = difference(now, before);
  return {
    difference: change,
    /** A change from 0 has none. */
    rate: before ? product(quotient(change, Math.abs(before)), 100) : undefined,
    direction: directionOf(change),
  };
}

export interface ComparedFigure {
  name: string;
  /** The figure of the period. */
  value?: number;
  /** That of the period it is compared with. */
  prevValue?: number;
  /** Decimals of the figure and the difference; with "asNeeded" whole numbers have none and others two. */
  precision?: number | 'asNeeded';
  unit?: string;
}

const UNKNOWN = '--';

/** What a card says of a figure and of its change. */
export function compareFigure({ value = 0, prevValue = 0, precision = 2, unit = '' }: Omit<ComparedFigure, 'name'>) {
  const digitsOf = (amount: number) => (precision === 'asNeeded' ? (Number.isInteger(amount) ? 0 : 2) : precision);
  const written = (amount: number) => `${formatNumberWithCommas(amount, digitsOf(amount))}${unit}`;
  // Some arrive as texts.
  const [now, before] = [Number(value), Number(prevValue)];
  const change = Number.isFinite(now) && Number.isFinite(before) ? changeOf(now, before) : undefined;
  return {
    value: Number.isFinite(now) ? written(now) : UNKNOWN,
    difference: change ? written(change.difference) : UNKNOWN,
    rate: change?.rate === undefined ? UNKNOWN : `${formatNumberWithCommas(change.rate)}%`,
    direction: change?.direction,
  };
}
