import { Text } from '#/components/text/Text';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';

interface Props {
  of: number | null | undefined;
  /** Shown before the figure. */
  unit: string;
}

/** Shows the money that the buyer pays or gets back because of the weight. */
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
