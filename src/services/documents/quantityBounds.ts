import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';

export interface QuantityBounds {
  min: number;
  max: number;
}

type Negatives = 'never' | 'unless forbidden';

/** The most that a line may hold in its use unit, and whether it may go below 0. Every kind of document is named here. */
const KINDS = {
  count: { max: 999_999, negatives: 'never' },
  request: { max: 9_999_999, negatives: 'never' },
  transfer: { max: 9_999_999, negatives: 'never' },
  adjustment: { max: 9_999_999, negatives: 'unless forbidden' },
  purchase: { max: 9_999_999, negatives: 'never' },
  delivery: { max: 9_999_999, negatives: 'unless forbidden' },
  deliveryReceipt: { max: 9_999_999, negatives: 'unless forbidden' },
  receipt: { max: 9_999_999, negatives: 'never' },
  transferReceipt: { max: 9_999_999, negatives: 'never' },
  application: { max: 9_999_999, negatives: 'never' },
  purchaseReturn: { max: 9_999_999, negatives: 'never' },
  assembly: { max: 9_999_999, negatives: 'never' },
  process: { max: 9_999_999, negatives: 'never' },
  wholesale: { max: 9_999_999, negatives: 'never' },
  claim: { max: 9_999_999, negatives: 'never' },
  clientOrder: { max: 9_999_999, negatives: 'never' },
} as const satisfies Record<string, { max: number; negatives: Negatives }>;

export type BoundedKind = keyof typeof KINDS;

/**
 * The quantities that a line of such a document may hold. Steppers take them as `min` and `max`.
 * A line that has arrived below 0, as those of red orders do, may stay there: `held` is its quantity.
 */
export function quantityBounds(
  kind: BoundedKind,
  setting: Pick<Setting, 'orderForbidNegative'>,
  held = 0,
): QuantityBounds {
  const { max, negatives } = KINDS[kind];
  return { min: negatives === 'never' || setting.orderForbidNegative ? Math.min(0, held) : -max, max };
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
