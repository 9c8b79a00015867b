import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { difference, product, quotient } from '#/services/numbers/round';

export type Direction = 'up' | 'down' | 'same';

/** Returns the direction of a change; undefined for an unknown one. */
export const directionOf = (change: number): Direction | undefined =>
  change > 0 ? 'up' : change < 0 ? 'down' : change === 0 ? 'same' : undefined;

/**
 * Returns the change of a figure. The rate is in percent of the earlier figure, and has the sign of the difference also
 * after a loss.
 */
export function changeOf(now: number, before: number) {
  const change = difference(now, before);
  return {
    difference: change,
    /** A change from 0 has no rate. */
    rate: before ? product(quotient(change, Math.abs(before)), 100) : undefined,
    direction: directionOf(change),
  };
}

export interface ComparedFigure {
  name: string;
  /** The figure of the period. */
  value?: number;
  /** The figure of the compared period. */
  prevValue?: number;
  /** Decimals of the figure and the difference; with "asNeeded" whole numbers have none and others two. */
  precision?: number | 'asNeeded';
  unit?: string;
}

const UNKNOWN = '--';

/** Returns the texts of a card for a figure and its change. */
export function compareFigure({ value = 0, prevValue = 0, precision = 2, unit = '' }: Omit<ComparedFigure, 'name'>) {
  const digitsOf = (amount: number) => (precision === 'asNeeded' ? (Number.isInteger(amount) ? 0 : 2) : precision);
  const written = (amount: number) => `${formatNumberWithCommas(amount, digitsOf(amount))}${unit}`;
  // Some replies hold figures as texts.
  const [now, before] = [Number(value), Number(prevValue)];
  const change = Number.isFinite(now) && Number.isFinite(before) ? changeOf(now, before) : undefined;
  return {
    value: Number.isFinite(now) ? written(now) : UNKNOWN,
    difference: change ? written(change.difference) : UNKNOWN,
    rate: change?.rate === undefined ? UNKNOWN : `${formatNumberWithCommas(change.rate)}%`,
    direction: change?.direction,
  };
}
