import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { LotNumber } from '#/components/goods/LotNumber';
import { lineNotes, type TitledNote } from '#/components/goods/lineNotes';
import { SwipeCard } from '#/components/list/SwipeCard';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { bookedMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { getBarcode } from '#/services/goods/barcode';
import type { OrderLine } from '#/services/goods/records';
import { round } from '#/services/numbers/round';
import type { AuthoritySpec } from '#/services/rights/authority';
import { $t } from '#/services/text/intl';

/** The fields of a line that the card shows. */
export type CardLine = Pick<
  OrderLine,
  | 'itemName'
  | 'itemUseQty'
  | 'itemUseUnit'
  | 'itemUsePrice'
  | 'itemQty'
  | 'itemUnit'
  | 'itemBarcodes'
  | 'itemBarcode'
  | 'itemPresentUseQty'
  | 'itemPresentUnit'
  | 'itemLotNumber'
  | 'itemMemo'
> & {
  itemPrice?: number;
  itemMoney?: number;
};

interface Props<Line> {
  item: Line;
  /** Offers to remove the line. */
  editable?: boolean;
  /** The right to see the price and the money. */
  authority?: AuthoritySpec;
  /** Adds the quantity in the base unit. */
  showQty?: boolean;
  /** Lines at the foot, while the line has no notes. */
  footer?: TitledNote[];
  children?: ReactNode;
  onPress?: (item: Line) => void;
  onRemove?: (item: Line) => void;
}

function LineCard<Line extends CardLine>({
  item,
  editable = false,
  authority,
  showQty = false,
  footer,
  children,
  onPress,
  onRemove,
}: Props<Line>) {
  const { itemUseUnit, itemPresentUseQty, itemPresentUnit, itemLotNumber } = item;
  const inBaseUnit = showQty ? `(${quantityIn(item.itemQty, item.itemUnit, 4)})` : '';
  const notes = lineNotes(item.itemMemo, footer);

  return (
    <SwipeCard
      onPress={onPress && (() => onPress(item))}
      onRemove={editable ? () => onRemove?.(item) : undefined}
      footer={notes.length > 0 && notes}
    >
      <View style={styles.column}>
        <View style={styles.row}>
          <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2} style={styles.name}>
            {item.itemName}
          </Text>
          <Text size="h3" color="dark" fontWeight="bold">
            {quantityIn(item.itemUseQty || 0, itemUseUnit) + inBaseUnit}
          </Text>
        </View>
        <Text size="md" color="grey">
          {$t(
            { defaultMessage: '条码：{barcode}' },
            { barcode: getBarcode(item.itemBarcodes) || (item.itemBarcode ?? '') },
          )}
        </Text>
        {itemPresentUseQty ? (
          <Text size="md" color="grey">
            {$t(
              { defaultMessage: '赠品：{presents}' },
              { presents: quantityIn(itemPresentUseQty, itemPresentUnit || itemUseUnit) },
            )}
          </Text>
        ) : null}
        <View style={styles.row}>
          <View style={styles.facts}>
            <Price price={round(item.itemUsePrice || 0, 4, 'halfUp')} unit={itemUseUnit} authority={authority} />
            {itemLotNumber ? <LotNumber number={itemLotNumber} /> : null}
          </View>
          <Money size="sm" price={bookedMoney(item)} authority={authority} />
        </View>
        {children}
      </View>
    </SwipeCard>
  );
}

/** A read-only line of a transfer or an after-sales application. `OrderItem` is the editable one. */
export const OrderLineCard = memo(LineCard) as typeof LineCard;

const styles = StyleSheet.create({
  column: { gap: whitespace_xs },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
  facts: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace_sm },
});
