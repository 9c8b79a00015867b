import { Pressable, StyleSheet, View } from 'react-native';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { type SwipeAction, SwipeRow } from '#/components/list/SwipeRow';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import { LEVEL_FIELDS, levelNames, type PriceLevel } from '#/trade/till/priceAdjustment/priceLevels';

interface Props {
  line: PriceAdjustmentLine;
  /** The prices that the adjustment changes. */
  level: readonly PriceLevel[];
  /** Absent where the line can't be changed. */
  onPress?: () => void;
  actions: SwipeAction[];
}

/** A product with each price that changes, and what it was. */
export const TillPriceCard = ({ line, level, onPress, actions }: Props) => (
  <View style={styles.row}>
    <SwipeRow actions={actions}>
      <Pressable
        role={onPress && 'button'}
        disabled={!onPress}
        onPress={onPress}
        style={({ pressed }) => pressed && styles.pressed}
      >
        <Card>
          <GoodsItem
            itemName={line.itemName}
            posImageDTOS={line.posImageDTOS}
            itemSpec={
              <Text size="sm" color="grey">
                {$t({ defaultMessage: '条码：{barcode}' }, { barcode: line.itemBarcode ?? '' })}
              </Text>
            }
          />
          <View style={styles.prices}>
            {level.map((each) => (
              <Change key={each} line={line} level={each} />
            ))}
          </View>
        </Card>
      </Pressable>
    </SwipeRow>
  </View>
);

function Change({ line, level }: { line: PriceAdjustmentLine; level: PriceLevel }) {
  const [now, before] = LEVEL_FIELDS[level].map((field) => line[field]);
  // Limits are kept beside those of the product record, not beside the ones before.
  const hasChanged = level !== 'MIN' && level !== 'MAX' && before !== undefined && before !== now;
  return (
    <View style={styles.price}>
      <Text size="h3" color="primary" fontWeight="bold">
        {now === undefined ? '--' : `¥${now}`}
        {level === 'LEVEL_1' && (
          <Text size="sm" color="grey">
            /{line.itemUnit}
          </Text>
        )}
      </Text>
      {hasChanged && (
        <Text size="sm" color="grey" style={styles.before}>
          ¥{before}
        </Text>
      )}
      <Text size="sm" color="grey">
        {levelNames()[level]}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { marginBottom: whitespace },
  pressed: { opacity: 0.7 },
  prices: { flexDirection: 'row', flexWrap: 'wrap', gap: whitespace, marginTop: whitespace },
  price: { flexGrow: 1, flexBasis: '28%', gap: whitespace_xs },
  before: { textDecorationLine: 'line-through' },
});
