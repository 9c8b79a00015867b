import type Big from 'big.js';
import type { ESC } from '#/devices/printing/ESC';
import { columns } from '#/devices/printing/gbk';
import type { PrintedLine } from '#/devices/printing/printedOrder';
import { lineUseMoney } from '#/services/documents/lineMoney';
import { round, sum } from '#/services/numbers/round';

/** A calculated figure may have endless digits, which would break the columns. Stored ones have four. */
const textOr =
  (whenNone: string) =>
  (value: string | number | null | undefined): string =>
    String((typeof value === 'number' ? round(value, 4) : value) || whenNone);

export const orDash = textOr('-');
export const orZero = textOr('0');

/** Returns a number rounded to two decimals, halves up, without trailing zeros. */
export const upToTwoDecimals = (value: Big.BigSource | undefined | null): string =>
  String(round(value || 0, 2, 'halfUp'));

/** Returns the sum of the lines with two decimals. Each is rounded before it is added, as it is printed and paid. */
export const soldTotal = (lines: readonly PrintedLine[]): string => sum(lines.map(lineUseMoney)).toFixed(2);

/** Replaces prices and money that the user may not see. */
export const HIDDEN = '***';

export const branchText = (num: number | string | undefined, name: string | undefined): string =>
  `${num ?? ''}|${name ?? ''}`;

/** Prints a price on 58 mm paper. After a short price with its unit a further tab stop moves the money to column 24. */
export function writePrice(esc: ESC, price: string, unit: string): void {
  const text = `${price}元/${unit}`;
  esc.text(text).horizontalTab();
  if (columns(text) < 8) esc.horizontalTab();
}
