import { Pressable, StyleSheet, View } from 'react-native';
import { CardPress } from '#/components/button/CardPress';
import { Check } from '#/components/input/Check';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { bookedMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { getBarcode } from '#/services/goods/barcode';
import type { OrderLine } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

/** `noDate` marks a line whose missing production date has stopped an audit. */
type TickedLine = OrderLine & { confirmed?: boolean; noDate?: boolean };

interface Props<Line> {
  item: Line;
  /** The right to see the purchase price. */
  priceAuthority: string;
  onPress: (item: Line) => void;
  onTick: (item: Line, confirmed: boolean) => void;
}

/** A line of the source document, which the user ticks when the goods are there. */
export const TickedLineCard = <Line extends TickedLine>({ item, priceAuthority, onPress, onTick }: Props<Line>) => (
  <CardPress onPress={() => onPress(item)} style={styles.card}>
    <Card>
      <View style={styles.lines}>
        <View style={styles.row}>
          <Pressable role="button" onPress={() => onPress(item)} style={styles.name}>
            <Text size="h3" fontWeight="bold" color={item.noDate ? 'error' : 'dark'} numberOfLines={2}>
              {item.itemName}
            </Text>
          </Pressable>
          <Check
            checked={item.confirmed}
            aria-label={item.itemName}
            onChange={(confirmed) => onTick(item, confirmed)}
          />
        </View>
        <Text size="md" color="grey" numberOfLines={1}>
          {$t({ defaultMessage: '条码：{barcode}' }, { barcode: getBarcode(item.itemBarcodes) })}
          {item.itemLotNumber ? `　${$t({ defaultMessage: '批次：{lot}' }, { lot: item.itemLotNumber })}` : ''}
        </Text>
        <View style={styles.row}>
          <Price price={item.itemUsePrice || 0} unit={item.itemUseUnit} authority={priceAuthority} />
          <View style={styles.figures}>
            <Text size="h3" fontWeight="bold" color="dark">
              {quantityIn(item.itemUseQty || 0, item.itemUseUnit)}
            </Text>
            <Money price={bookedMoney(item)} authority={priceAuthority} />
          </View>
        </View>
        {!!item.itemPresentUseQty && (
          <Text size="md" color="grey">
            {$t({ defaultMessage: '赠品' })}
            {`　${quantityIn(item.itemPresentUseQty, item.itemPresentUnit || item.itemUseUnit)}`}
          </Text>
        )}
      </View>
    </Card>
  </CardPress>
);

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  lines: { gap: whitespace_xs },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
  figures: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
});
