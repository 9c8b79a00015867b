import { StyleSheet, View } from 'react-native';
import { Money } from '#/components/money/Money';
import { Text } from '#/components/text/Text';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';

interface Props {
  line: Pick<TransferOutLine, 'container' | 'containerQty' | 'containerPrice' | 'containerMoney'>;
  /** The right to see the price of the baskets. */
  authority: string;
}

/** The baskets of the goods, for which the receiving branch pays a deposit. */
export function BasketRow({
  line: { container, containerQty = 0, containerPrice = 0, containerMoney = 0 },
  authority,
}: Props) {
  const mayPrice = useMay(authority);
  if (!container) return null;
  return (
    <View style={styles.row}>
      <Text size="md" color="grey">
        {container}
      </Text>
      <Text size="md" color="grey">
        {$t(
          { defaultMessage: '{count}个 * {price}元' },
          { count: containerQty, price: mayPrice ? containerPrice : '***' },
        )}
      </Text>
      <Money size="sm" price={containerMoney} authority={authority} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
