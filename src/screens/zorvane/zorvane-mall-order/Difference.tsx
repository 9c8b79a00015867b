import { Text } from '#/components/text/Text';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';

export const money = (amount = 0): string => round(amount, 2).toFixed(2);

interface Props {
  of: number | null | undefined;
  /** Stands before the figure. */
  unit: string;
}

/** What the buyer pays for the weight, or gets back. */
export function Difference({ of, unit }: Props) {
  if (!of) return null;
  return (
    <Text size="h4" color="error">
      {of > 0 ? $t({ defaultMessage: '补差' }) : $t({ defaultMessage: '退差' })}
      {unit}
      {money(Math.abs(of))}
    </Text>
  );
}
