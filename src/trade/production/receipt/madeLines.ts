import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { product, quotient } from '#/services/numbers/round';

/**
 * Returns the money at the use price, as only that one is rounded. The product itself is sent exactly. New goods may have
 * no price yet.
 */
const madeMoney = (line: OrderLine): number => quotient(product(line.itemUsePrice || 0, line.itemQty), rateOf(line));

/** Returns how the lines of produced goods are edited. */
export const madeAs = (subject: Omit<LineSubject, 'kind' | 'money'> = {}): LineSubject => ({
  ...subject,
  kind: 'process',
  money: madeMoney,
});

/** Returns the changes that follow from a new quantity in the use unit. */
export const changeMade = <Line extends OrderLine>(line: Line, useQty: number): Changed<Line> =>
  changeLine(line, { useQty }, madeAs() as LineSubject<Line>);
