import { StyleSheet, View } from 'react-native';
import { OrderFid } from '#/components/goods/OrderFid';
import { Card } from '#/components/page/Card';
import { Label } from '#/components/text/Label';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact, StateTag } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';
import { cubicMetres } from '#/trade/warehouse/deliveryAppointment/appointment';

interface Props {
  number: string;
  label?: StateTag;
  /** The totals of the delivery. */
  load?: { itemSku?: number; itemQty?: number; itemVolume?: number };
  /** Each list is a row. */
  facts: readonly (readonly Fact[])[];
}

/** Shows a delivered order, or the appointment for several orders. */
export const DeliveryCard = ({ number, label, load, facts }: Props) => (
  <Card>
    <View style={styles.head}>
      <OrderFid style={styles.number}>{number}</OrderFid>
      {label && <Label type={label.type}>{label.text}</Label>}
    </View>
    {load && (
      <View style={styles.row}>
        <Figure title={$t({ defaultMessage: '品种数' })} value={load.itemSku || '-'} />
        <Figure title={$t({ defaultMessage: '总件数' })} value={load.itemQty ?? '-'} />
        <Figure title={$t({ defaultMessage: '体积(m³)' })} value={cubicMetres(load.itemVolume) || '-'} />
      </View>
    )}
    {facts.map((row) => (
      <View key={row[0]?.[0]} style={styles.row}>
        {row.map(([title, value]) => (
          <Text key={title} size="h4" color="grey" style={styles.fact}>
            {title}
            {value || value === 0 ? value : '-'}
          </Text>
        ))}
      </View>
    ))}
  </Card>
);

const Figure = ({ title, value }: { title: string; value: string | number }) => (
  <View style={styles.figure}>
    <Text size="h4" color="grey">
      {title}
    </Text>
    <Text size="h3" color="dark" fontWeight="bold">
      {value}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  number: { flexShrink: 1 },
  row: { flexDirection: 'row', gap: whitespace, marginTop: whitespace_xs },
  figure: { flex: 1, alignItems: 'center' },
  fact: { flex: 1 },
});
