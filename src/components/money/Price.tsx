import type { StyleProp, TextStyle } from 'react-native';
import { Authorized } from '#/components/session/Authorized';
import { Text } from '#/components/text/Text';
import { moneyText } from '#/services/numbers/moneyText';
import { round } from '#/services/numbers/round';
import type { AuthoritySpec } from '#/services/rights/authority';

interface Props {
  /** A text is shown as it is. */
  price?: number | string | null;
  unit?: string;
  /** The right to see the price. The unit is always shown. */
  authority?: AuthoritySpec;
  /** The price after discounts. `price` is then struck through. */
  policyPrice?: number;
  style?: StyleProp<TextStyle>;
}

/** A price has as many decimals as it needs: "12.5". An unknown one is "--". */
const shown = (price: Props['price']) =>
  typeof price === 'number' && Number.isFinite(price) ? round(price, 2, 'halfUp') : moneyText(price);

/** The price of one unit. */
export function Price({ price, unit, authority, policyPrice, style }: Props) {
  const isReduced = typeof policyPrice === 'number';
  return (
    <Text style={style}>
      <Authorized
        authority={authority}
        noMatch={
          <Text size="h3" color="primary" fontWeight="bold">
            ***
          </Text>
        }
      >
        <Text size="normal" color="primary" fontWeight="bold">
          ¥
        </Text>
        <Text size="h3" color="primary" fontWeight="bold" style={isReduced && { textDecorationLine: 'line-through' }}>
          {isReduced && price === undefined ? undefined : shown(price)}
        </Text>
        {isReduced && (
          <Text size="h3" color="error" fontWeight="bold">
            {typeof price === 'number' && ' '}
            {shown(policyPrice)}
          </Text>
        )}
      </Authorized>
      {!!unit && (
        <Text size="normal" color="grey">
          /{unit}
        </Text>
      )}
    </Text>
  );
}
