import { StyleSheet, View } from 'react-native';
import { SwipeCard } from '#/components/list/SwipeCard';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { yuanText } from '#/services/numbers/moneyText';
import { product } from '#/services/numbers/round';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import type { SupplierAdjustmentLine } from '#/trade/purchase/priceAdjustment/priceAdjust';

interface Props {
  line: SupplierAdjustmentLine;
  onPress: () => void;
  /** Absent if lines can't be removed. */
  onRemove?: () => void;
}

/** Shows a product with its old and its new price. */
export const PriceLineCard = ({ line, onPress, onRemove }: Props) => (
  <SwipeCard onPress={onPress} onRemove={onRemove}>
    <View style={styles.line}>
      <View style={styles.goods}>
        <Text size="h3" color="dark">
          {line.defaultSupplierSelectCase && (
            <Text size="h3" color="light">
              {$t({ defaultMessage: '(主)' })}
            </Text>
          )}
          {line.itemName}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '条码：{barcode}' }, { barcode: line.itemBarcode ?? '' })}
        </Text>
      </View>
      <View style={styles.prices}>
        <Text size="h4" color="grey" style={styles.old}>
          {perUnit(yuanText(product(line.adjustmentDetailOriCostPrice || 0, line.itemUseRate || 1)), line.itemUseUnit)}
        </Text>
        <Text size="h3" color="primary" fontWeight="bold">
          {perUnit(`¥${unitPriceText(line.adjustmentDetailUsePrice)}`, line.itemUseUnit)}
        </Text>
      </View>
    </View>
  </SwipeCard>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  goods: { flex: 1, gap: whitespace_xs },
  prices: { alignItems: 'flex-end', gap: whitespace_xs },
  old: { textDecorationLine: 'line-through' },
});
