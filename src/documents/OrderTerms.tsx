import { Text } from '#/components/text/Text';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

interface Terms {
  /** A line holds a multiple of it. */
  multiple?: number | null;
  /** A line holds at least this much. Stored lines may say null. */
  least?: number | null;
}

/** Quantities are shown with three decimals, as 10 of 24 pieces are 0.416666666666667 of a box. */
const shown = (quantity: number): number => round(quantity, 3, 'halfUp');

/** Says how a typed quantity is rounded. Undefined where every quantity can be ordered. */
export function orderTerms({ multiple, least }: Terms): string | undefined {
  const terms = [
    !!multiple && multiple !== 1 && $t({ defaultMessage: '按{multiple}的倍数订货' }, { multiple: shown(multiple) }),
    !!least && least > (multiple || 0) && $t({ defaultMessage: '起订量{least}' }, { least: shown(least) }),
  ];
  return terms.filter(Boolean).join($t({ defaultMessage: '，' })) || undefined;
}

/** Stands beside the field of a quantity that is rounded. */
export function OrderTerms(terms: Terms) {
  const text = orderTerms(terms);
  return text ? (
    <Text size="sm" color="grey">
      {text}
    </Text>
  ) : null;
}
