import { type Changed, changeLine } from '#/services/documents/changeLine';
import type { LineSubject } from '#/services/documents/lineOptions';
import type { OrderLine } from '#/services/goods/records';
import { rateOf } from '#/services/goods/units';
import { product, quotient, round } from '#/services/numbers/round';

/** The use price is rounded, and no base price is worked out from it. Goods that just were made may have none yet. */
const madeMoney = (line: OrderLine): number =>
  round(quotient(product(line.itemUsePrice || 0, line.itemQty), rateOf(line)), 2);

/** How the lines of made goods are changed. */
export const madeAs = (subject: Omit<LineSubject, 'kind' | 'money'> = {}): LineSubject => ({
  ...subject,
  kind: 'process',
  money: madeMoney,
});

/** What follows from another quantity in the use unit. */
export const changeMade = <Line extends OrderLine>(line: Line, useQty: number): Changed<Line> =>
  changeLine(line, { useQty }, madeAs() as LineSubject<Line>);
