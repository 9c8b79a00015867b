import Big from 'big.js';
import type { ESC } from '#/devices/printing/ESC';
import { product, round } from '#/services/numbers/round';

export const orDash = (value: string | number | null | undefined): string => String(value || '-');

/** A number rounded to two decimals, halves up, without trailing zeros. */
export const upToTwoDecimals = (value: Big.BigSource | undefined | null): string =>
  String(round(value || 0, 2, 'halfUp'));

type Factors = [quantity: number | undefined, price: number | undefined];

export const printedMoney = (...[quantity, price]: Factors): number => product(quantity || 0, price || 0);

/** The exact sum of quantity × price over the lines, always with two decimals. */
export const printedTotal = <Line>(lines: Line[], factors: (line: Line) => Factors): string =>
  round(
    lines.reduce((sum, line) => sum.plus(printedMoney(...factors(line))), new Big(0)),
    2,
  ).toFixed(2);

/** Prints prices and money as they are, or as stars for those who may not see them. */
export const priceMask =
  (showPrice: boolean) =>
  (text: string): string =>
    showPrice ? text : '***';

export const branchText = (num: number | string | undefined, name: string | undefined): string =>
  `${num ?? ''}|${name ?? ''}`;

/** On 58 mm paper: a short price with its unit needs one more stop to bring the money to column 24. */
export function writePrice(esc: ESC, price: string, unit: string): void {
  const suffix = `元/${unit}`;
  esc.text(price + suffix).horizontalTab();
  if ((price + suffix).length <= 5 && suffix.length <= 3) esc.horizontalTab();
}
