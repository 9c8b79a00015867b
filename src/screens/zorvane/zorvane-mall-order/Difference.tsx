import { Text } from '#/components/text/Text';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';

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
      {twoDecimals(Math.abs(of))}
    </Text>
  );
}
