import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { difference, product, quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

type Counted = Pick<WholesaleLine, 'itemUseQty' | 'bookDetailSaleUseQty'>;

/** Returns the delivered quantity of an ordered line, and its share in percent. */
export function deliveryOf({ itemUseQty: ordered, bookDetailSaleUseQty }: Counted) {
  const arrived = bookDetailSaleUseQty || 0;
  return {
    arrived,
    missing: difference(ordered, arrived),
    rate: ordered ? round(product(quotient(arrived, ordered), 100), 2, 'halfUp') : 0,
  };
}

const two = (figure: number): string => round(figure, 2, 'halfUp').toFixed(2);

export function DeliveredBookingLine({ line }: { line: WholesaleLine }) {
  const { arrived, missing, rate } = deliveryOf(line);
  const facts = [
    $t({ defaultMessage: '订货数量：{quantity}' }, { quantity: two(line.itemUseQty) }),
    $t({ defaultMessage: '到货数量：{quantity}' }, { quantity: two(arrived) }),
    $t({ defaultMessage: '差额数量：{quantity}' }, { quantity: two(missing) }),
    $t({ defaultMessage: '满足率：{rate}%' }, { rate: rate ? two(rate) : 0 }),
  ];
  return (
    <Card style={styles.card}>
      <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
        {line.itemName}
      </Text>
      <View style={styles.facts}>
        {facts.map((fact) => (
          <Text key={fact} size="md" color="grey" style={styles.fact}>
            {fact}
          </Text>
        ))}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  facts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: whitespace_xs, marginTop: whitespace_xs },
  fact: { width: '50%' },
});
