import type { LineSubject } from '#/services/documents/lineOptions';
import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';

export interface QuantityBounds {
  min: number;
  max: number;
}

/** Counts and requisitions have rules of their own for what a change of a line brings with it. */
export type BoundedKind = LineSubject['kind'] | 'count' | 'request';

/** The lines of these may go below 0, unless the account set forbids it. */
const SIGNED: readonly BoundedKind[] = ['adjustment', 'delivery', 'deliveryReceipt'];

/**
 * The quantities that a line of such a document may hold. Steppers take them as `min` and `max`.
 * A line that has arrived below 0, as those of red orders do, may stay there: `held` is its quantity.
 */
export function quantityBounds(
  kind: BoundedKind,
  setting: Pick<Setting, 'orderForbidNegative'>,
  held = 0,
): QuantityBounds {
  const max = kind === 'count' ? 999_999 : 9_999_999;
  return { min: SIGNED.includes(kind) && !setting.orderForbidNegative ? -max : Math.min(0, held), max };
}

/** Why a quantity can't be taken, in the user's words; `name` is what the field is called. */
export function quantityProblem(
  quantity: number,
  { min, max }: QuantityBounds,
  name = $t({ defaultMessage: '数量' }),
): string | undefined {
  if (quantity > max) return $t({ defaultMessage: '{name}输入过大' }, { name });
  if (quantity >= min) return undefined;
  return min < 0 ? $t({ defaultMessage: '{name}输入过小' }, { name }) : $t({ defaultMessage: '不允许录入负数' });
}
