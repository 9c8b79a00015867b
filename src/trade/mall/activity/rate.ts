import { product, round } from '#/services/numbers/round';

/** Discounts are typed in tenths of the price and stored as a share: 8.5折 is 0.85. */
export const tenths = (rate: number | null | undefined): number | undefined =>
  rate === null || rate === undefined ? undefined : product(rate, 10);
export const fromTenths = (typed: number): number => round(typed / 10, 2);
