import { StyleSheet, View } from 'react-native';
import { SwipeCard } from '#/components/list/SwipeCard';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import { barcodeText } from '#/services/goods/barcode';
import { quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { CheckOrder, CheckOrderLine } from '#/trade/stock/count/checkOrder';

interface Props {
  line: CheckOrderLine;
  kind: CheckOrder['checkOrderType'];
  /** Shows the stock as a figure or as "***". Absent for users who may not see it. */
  stock?: 'shown' | 'hidden';
  /** Absent if the line can't be changed. */
  onPress?: () => void;
  onRemove?: () => void;
}

/** Returns the stock in the unit of the count. That of a new line is unknown until it is saved. */
export function shelfLineStock({ inventoryQty, itemInventoryRate }: CheckOrderLine): number | undefined {
  if (inventoryQty === undefined) return undefined;
  return itemInventoryRate ? round(quotient(inventoryQty, itemInventoryRate), 3) : 0;
}

/** Shows one line of a shelf's count with both results. */
export function ShelfLineCard({ line, kind, stock, onPress, onRemove }: Props) {
  const figures: (readonly [string, string | number | undefined] | false)[] = [
    !!stock && [$t({ defaultMessage: '库存数量' }), stock === 'shown' ? shelfLineStock(line) : '***'],
    [$t({ defaultMessage: '初盘数量' }), line.firstUseQty || 0],
    kind === '预盘单'
      ? [$t({ defaultMessage: '抽盘数量' }), line.secondUseQty || 0]
      : [$t({ defaultMessage: '复盘数量' }), line.repeatUseQty || 0],
  ];
  return (
    <SwipeCard onPress={onPress} onRemove={onRemove}>
      <View style={styles.column}>
        <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
          {line.itemName}
        </Text>
        <Text size="md" color="grey">
          {barcodeText(line.itemBarcode ?? '')}
        </Text>
        <View style={styles.figures}>
          {figures.map(
            (figure) =>
              figure && (
                <View key={figure[0]}>
                  <Text size="md" color="grey">
                    {figure[0]}
                  </Text>
                  <Text size="h3" color="dark">
                    {quantityIn(figure[1], line.itemInventoryUnit)}
                  </Text>
                </View>
              ),
          )}
        </View>
      </View>
    </SwipeCard>
  );
}

const styles = StyleSheet.create({
  column: { gap: whitespace_xs },
  figures: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
});
