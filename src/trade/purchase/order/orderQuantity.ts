import type { AmountChange } from '#/components/input/usePendingAmount';
import { Toast } from '#/components/overlay/Toast';
import { toMultiple } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

/**
 * The supplier's smallest quantity, and the number that quantities have to be a multiple of. Stored lines may hold
 * null.
 */
interface Terms {
  minimumOrderQuantity?: number | null;
  orderBase?: number | null;
}

/**
 * Returns the quantity that a stepper stores. Plus raises it to the minimum; any other quantity below the minimum
 * becomes 0. Rounding never goes below the minimum. The terms don't apply to negative quantities, which give goods back.
 */
export function orderQuantity(asked: number, kind: AmountChange, terms: Terms, mode: 'up' | 'half'): number {
  const [least, multiple] = [terms.minimumOrderQuantity || 0, terms.orderBase || 0];
  if (asked <= 0) return asked;
  if (asked < least && kind !== 'add') return 0;
  const rounded = toMultiple(Math.max(asked, least), multiple, mode);
  // A quantity that rounds to 0 becomes the smallest one that can be ordered, except after minus.
  const wanted = rounded || (kind === 'subtract' ? 0 : multiple);
  return wanted < least ? toMultiple(least, multiple, 'up') : wanted;
}

/** Returns why the terms refuse the quantity. */
export function termsProblem(quantity: number, { minimumOrderQuantity, orderBase }: Terms): string | undefined {
  if (orderBase && toMultiple(quantity, orderBase, 'down') !== quantity) {
    return $t({ defaultMessage: '订货数量必须为{base}的倍数' }, { base: orderBase });
  }
  if (minimumOrderQuantity && quantity < minimumOrderQuantity) {
    return $t({ defaultMessage: '采购数量必须大于等于起订量{minimum}' }, { minimum: minimumOrderQuantity });
  }
  return undefined;
}

/** Returns the quantity after a press on a stepper, and shows a message when the terms reduce it to 0. */
export function takeQuantity(...[asked, kind, terms, mode]: Parameters<typeof orderQuantity>): number {
  const taken = orderQuantity(asked, kind, terms, mode);
  if (asked > 0 && !taken) Toast.info(termsProblem(asked, terms));
  return taken;
}
