import { StyleSheet, View } from 'react-native';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { SwipeCard } from '#/components/list/SwipeCard';
import { Price } from '#/components/money/Price';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import type { PriceAdjustmentLine } from '#/trade/till/priceAdjustment/priceAdjustment';
import { LEVEL_FIELDS, levelNames, type PriceLevel } from '#/trade/till/priceAdjustment/priceLevels';

interface Props {
  line: PriceAdjustmentLine;
  /** The changed price levels. */
  level: readonly PriceLevel[];
  /** Both are absent on read-only lines. */
  onPress?: () => void;
  onRemove?: () => void;
}

/** A product with its old and new prices. */
export const TillPriceCard = ({ line, level, onPress, onRemove }: Props) => (
  <SwipeCard onPress={onPress} onRemove={onRemove}>
    <View style={styles.goods}>
      <View style={styles.grows}>
        <GoodsItem
          itemName={line.itemName}
          posImageDTOS={line.posImageDTOS}
          itemSpec={
            <Text size="sm" color="grey">
              {$t({ defaultMessage: '条码：{barcode}' }, { barcode: line.itemBarcode ?? '' })}
            </Text>
          }
        />
      </View>
      {level.includes('LEVEL_1') && (
        <View style={styles.standard}>
          <Change line={line} level="LEVEL_1" unit={line.itemUnit} />
        </View>
      )}
    </View>
    <View style={styles.others}>
      {level
        .filter((each) => each !== 'LEVEL_1')
        .map((each) => (
          <View key={each} style={styles.other}>
            <Change line={line} level={each} />
            <Text size="sm" color="grey">
              {levelNames()[each]}
            </Text>
          </View>
        ))}
    </View>
  </SwipeCard>
);

interface ChangeProps {
  line: PriceAdjustmentLine;
  level: PriceLevel;
  unit?: string;
}

function Change({ line, level, unit }: ChangeProps) {
  const [now, before] = LEVEL_FIELDS[level].map((field) => line[field]);
  // For limits `before` is the limit of the product record, not the previous one.
  const hasChanged = level !== 'MIN' && level !== 'MAX' && before !== undefined && before !== now;
  return (
    <>
      <Price price={now === undefined ? '--' : String(now)} unit={unit} />
      {hasChanged && (
        <Text size="sm" color="grey" style={styles.before}>
          ¥{before}
        </Text>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  goods: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  grows: { flex: 1 },
  standard: { alignItems: 'flex-end', gap: whitespace_xs },
  others: { flexDirection: 'row', flexWrap: 'wrap', columnGap: whitespace },
  other: { flexGrow: 1, flexBasis: '28%', gap: whitespace_xs, marginTop: whitespace },
  before: { textDecorationLine: 'line-through' },
});
