import Big from 'big.js';
import type { ESC } from '#/devices/printing/ESC';
import type { PrintedLine } from '#/devices/printing/printedOrder';
import { exactUseQty } from '#/services/goods/units';
import { product, round } from '#/services/numbers/round';

export const orDash = (value: string | number | null | undefined): string => String(value || '-');

/** A number rounded to two decimals, halves up, without trailing zeros. */
export const upToTwoDecimals = (value: Big.BigSource | undefined | null): string =>
  String(round(value || 0, 2, 'halfUp'));

/** What a line costs in the unit that it was counted in. */
export const printedMoney = (line: PrintedLine): number => product(exactUseQty(line), line.itemUsePrice || 0);

/** The exact sum of the lines, always with two decimals. */
export const soldTotal = (lines: readonly PrintedLine[]): string =>
  round(
    lines.reduce((sum, line) => sum.plus(printedMoney(line)), new Big(0)),
    2,
  ).toFixed(2);

/** Stands for prices and money that the user may not see. */
export const HIDDEN = '***';

export const branchText = (num: number | string | undefined, name: string | undefined): string =>
  `${num ?? ''}|${name ?? ''}`;

/** On 58 mm paper: a short price with its unit needs one more stop to bring the money to column 24. */
export function writePrice(esc: ESC, price: string, unit: string): void {
  const suffix = `元/${unit}`;
  esc.text(price + suffix).horizontalTab();
  if ((price + suffix).length <= 5 && suffix.length <= 3) esc.horizontalTab();
}
