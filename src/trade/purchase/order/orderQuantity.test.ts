import type { AmountChange } from '#/components/input/usePendingAmount';
import { orderQuantity } from '#/trade/purchase/order/orderQuantity';

type Case = [asked: number, kind: AmountChange, minimum: number | null, base: number | null, mode: 'up' | 'half'];

test.each<[...Case, ordered: number]>([
  // In the list of goods
  [4, 'add', 10, 4, 'up', 12],
  [5, 'input', 10, 4, 'up', 0],
  [8, 'subtract', 10, 4, 'up', 0],
  [7, 'input', 0, 6, 'up', 12],
  [0.3, 'input', null, 0.1, 'up', 0.3],
  [7, 'input', null, null, 'up', 7],
  [0, 'subtract', 10, 4, 'up', 0],
  [-3, 'add', 10, 4, 'up', -3],
  // In the order
  [13, 'input', 10, 4, 'half', 12],
  [14, 'input', 10, 4, 'half', 16],
  [8, 'subtract', 10, 4, 'half', 0],
  [5, 'input', 0, 12, 'half', 12],
  [5, 'subtract', 0, 12, 'half', 0],
  // The nearest multiple would be below the minimum.
  [4, 'add', 9, 4, 'half', 12],
  [13, 'input', 13, 4, 'half', 16],
])('%d by %s with a minimum of %s in multiples of %s, rounded %s: %d', (asked, kind, minimum, base, mode, ordered) => {
  expect(orderQuantity(asked, kind, { minimumOrderQuantity: minimum, orderBase: base }, mode)).toBe(ordered);
});
