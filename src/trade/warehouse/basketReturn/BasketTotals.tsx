import { View } from 'react-native';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  lines: readonly (readonly [label: string, total: { quantity: number; money: number }])[];
}

/** The number and value of returned and lost baskets. */
export const BasketTotals = ({ lines }: Props) => (
  <View>
    {lines.map(([label, { quantity, money }]) => (
      <Text key={label} size="h4" color="dark" numberOfLines={1}>
        {label}
        {$t({ defaultMessage: '{quantity}个/￥{money}' }, { quantity, money })}
      </Text>
    ))}
  </View>
);
