import type { Setting } from '#/services/session/setting';
import { $t } from '#/services/text/intl';

export interface QuantityBounds {
  min: number;
  max: number;
}

type Negatives = 'never' | 'unless forbidden';

/** The most that a line may hold in its use unit, and whether it may go below 0. */
const KINDS = {
  count: { max: 999_999, negatives: 'never' },
  request: { max: 9_999_999, negatives: 'never' },
  transfer: { max: 9_999_999, negatives: 'never' },
  adjustment: { max: 9_999_999, negatives: 'unless forbidden' },
  purchase: { max: 9_999_999, negatives: 'never' },
  receipt: { max: 9_999_999, negatives: 'unless forbidden' },
  purchaseReturn: { max: 9_999_999, negatives: 'unless forbidden' },
} as const satisfies Record<string, { max: number; negatives: Negatives }>;

export type BoundedKind = keyof typeof KINDS;

/** The quantities that a line of such a document may hold. Editors and steppers take them as `min` and `max`. */
export function quantityBounds(kind: BoundedKind, setting: Pick<Setting, 'orderForbidNegative'>): QuantityBounds {
  const { max, negatives } = KINDS[kind];
  return { min: negatives === 'never' || setting.orderForbidNegative ? 0 : -max, max };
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
