import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { difference, product, quotient } from '#/services/numbers/round';

/** By how much a figure has changed, in percent of what it was. A change from 0 has no rate. */
export const changeRate = (current: number, previous: number): number | undefined =>
  previous ? product(quotient(difference(current, previous), previous), 100) : undefined;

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
  const isKnown = Number.isFinite(value) && Number.isFinite(prevValue);
  const rate = isKnown ? changeRate(value, prevValue) : undefined;
  return {
    value: Number.isFinite(value) ? written(value) : UNKNOWN,
    difference: isKnown ? written(difference(value, prevValue)) : UNKNOWN,
    rate: rate === undefined ? UNKNOWN : `${formatNumberWithCommas(rate)}%`,
    isLess: value < prevValue,
  };
}
