import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { LotNumber } from '#/components/goods/LotNumber';
import { lineNotes } from '#/components/goods/lineNotes';
import { SwipeCard } from '#/components/list/SwipeCard';
import { Price } from '#/components/money/Price';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import { barcodeText } from '#/services/goods/barcode';
import { $t } from '#/services/text/intl';
import { asShown, countDifference } from '#/trade/stock/count/countedQuantity';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

const KIT = 4;

interface Props {
  item: StockTakingLine;
  /** Shows the difference from the stock, which only saved orders have. */
  showsDifference: boolean;
  /** Shows the price, which only saved orders have. */
  showsPrice: boolean;
  onPress: (item: StockTakingLine) => void;
  /** Without it the line can't be removed. */
  onRemove?: (item: StockTakingLine) => void;
}

export const CountLineCard = memo(function CountLineCard({
  item,
  showsDifference,
  showsPrice,
  onPress,
  onRemove,
}: Props) {
  const { itemUseUnit, itemLotNumber } = item;
  const counted = asShown(item);
  const notes = lineNotes(item.itemMemo ?? '', undefined);
  return (
    <SwipeCard
      onPress={() => onPress(item)}
      onRemove={onRemove && (() => onRemove(item))}
      footer={notes.length > 0 && notes}
    >
      <View style={styles.column}>
        <View style={styles.row}>
          <Text
            size="h3"
            color={item.hasUnitError ? 'error' : 'dark'}
            fontWeight="bold"
            numberOfLines={2}
            style={styles.name}
          >
            {item.itemType === KIT && <Text color="error">{$t({ defaultMessage: '【组合】' })}</Text>}
            {item.itemName}
          </Text>
          <Text size="h3" color="dark" fontWeight="bold">
            {quantityIn(counted.itemUseQty || 0, counted.itemUseUnit)}
          </Text>
        </View>
        <View style={styles.row}>
          <Text size="md" color="grey" numberOfLines={1} style={styles.name}>
            {barcodeText(item.itemBarcodes ?? '')}
          </Text>
          {showsDifference && (
            <Text size="md" color="grey">
              {$t(
                { defaultMessage: '盈亏数量：{quantity}' },
                { quantity: quantityIn(countDifference(item), itemUseUnit, 4) },
              )}
            </Text>
          )}
        </View>
        {(showsPrice || !!itemLotNumber) && (
          <View style={styles.facts}>
            {showsPrice && <Price price={item.itemUsePrice || 0} unit={itemUseUnit} authority={STOCK_PRICE} />}
            {itemLotNumber ? <LotNumber number={itemLotNumber} /> : null}
          </View>
        )}
      </View>
    </SwipeCard>
  );
});

const styles = StyleSheet.create({
  column: { gap: whitespace_xs },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: whitespace_sm },
});
