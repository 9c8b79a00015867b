import type { LineSubject } from '#/services/documents/lineOptions';
import type { OrderLine } from '#/services/goods/records';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';

export interface QuantityBounds {
  min: number;
  max: number;
}

/** Counts and requisitions change their lines by rules of their own. */
export type BoundedKind = LineSubject['kind'] | 'count' | 'request';

/** Lines of these kinds may go below 0, unless the account set forbids it. */
const SIGNED: readonly BoundedKind[] = ['adjustment', 'delivery', 'deliveryReceipt'];

/** Goods on lines of these kinds may be weighed without counting their pieces. */
const WEIGHED_ALONE: readonly BoundedKind[] = ['adjustment', 'deliveryReceipt', 'transferReceipt'];

/**
 * Returns the smallest and the largest quantity of a line. Steppers take them as `min` and `max`. A stored quantity
 * below 0, as in red orders, may stay: `held` is the quantity of the line.
 */
export function quantityBounds(
  kind: BoundedKind,
  setting: Pick<Setting, 'orderForbidNegative'>,
  held = 0,
): QuantityBounds {
  const max = kind === 'count' ? 999_999 : 9_999_999;
  return { min: SIGNED.includes(kind) && !setting.orderForbidNegative ? -max : Math.min(0, held), max };
}

/** Returns why a quantity isn't valid, as a text for the user; `name` is that of the field. */
export function quantityProblem(
  quantity: number,
  { min, max }: QuantityBounds,
  name = $t({ defaultMessage: '数量' }),
): string | undefined {
  if (quantity > max) return $t({ defaultMessage: '{name}输入过大' }, { name });
  if (quantity >= min) return undefined;
  return min < 0 ? $t({ defaultMessage: '{name}输入过小' }, { name }) : $t({ defaultMessage: '不允许录入负数' });
}

/**
 * Returns a message for a line with only one of its two quantities. Pieces without a weight would be booked as 0, and
 * most kinds would drop a weight without pieces.
 */
export const halfCounted = ({ itemUseQty, itemQty }: Pick<OrderLine, 'itemUseQty' | 'itemQty'>, kind: BoundedKind) =>
  !itemUseQty === !itemQty || (!itemUseQty && WEIGHED_ALONE.includes(kind))
    ? undefined
    : $t({ defaultMessage: '数量不可以为0' });
