import type { AmountChange } from '#/components/input/usePendingAmount';
import { Toast } from '#/components/overlay/Toast';
import { toMultiple } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/** What a supplier delivers at least, and in multiples of what. Stored lines may say null. */
interface Terms {
  minimumOrderQuantity?: number | null;
  orderBase?: number | null;
}

/**
 * The quantity that a stepper stores. Plus raises it to the minimum; any other quantity below the minimum becomes 0.
 * Rounding never leads below the minimum.
 */
export function orderQuantity(asked: number, kind: AmountChange, terms: Terms, mode: 'up' | 'half'): number {
  const [least, multiple] = [terms.minimumOrderQuantity || 0, terms.orderBase || 0];
  if (asked <= 0) return 0;
  if (asked < least && kind !== 'add') return 0;
  const rounded = toMultiple(Math.max(asked, least), multiple, mode);
  // A quantity that rounds to 0 becomes the smallest one that can be ordered, except after minus.
  const wanted = rounded || (kind === 'subtract' ? 0 : multiple);
  return wanted < least ? toMultiple(least, multiple, 'up') : wanted;
}

/** Why the terms don't allow the quantity. */
export function termsProblem(quantity: number, { minimumOrderQuantity, orderBase }: Terms): string | undefined {
  if (orderBase && toMultiple(quantity, orderBase, 'down') !== quantity) {
    return $t({ defaultMessage: '订货数量必须为{base}的倍数' }, { base: orderBase });
  }
  if (minimumOrderQuantity && quantity < minimumOrderQuantity) {
    return $t({ defaultMessage: '采购数量必须大于等于起订量{minimum}' }, { minimum: minimumOrderQuantity });
  }
  return undefined;
}

/** Returns the quantity after a press on a stepper, and says why where nothing is left of what was asked for. */
export function takeQuantity(...[asked, kind, terms, mode]: Parameters<typeof orderQuantity>): number {
  const taken = orderQuantity(asked, kind, terms, mode);
  if (asked > 0 && !taken) Toast.info(termsProblem(asked, terms));
  return taken;
}
