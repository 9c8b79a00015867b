import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { LotNumber } from '#/components/goods/LotNumber';
import { Check } from '#/components/input/Check';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { Icon } from '#/components/text/Icon';
import { Text, type TextColor } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { primary_color, whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import { getBarcode } from '#/services/goods/barcode';
import { round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { arrivingTransfers } from '#/trade/transfer/in/receiptLines';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';

interface Props {
  item: ReceivedLine;
  /** The right to see the price. */
  authority: string;
  /** Whether the receipt can no longer be changed. */
  done: boolean;
  onPress: (item: ReceivedLine) => void;
  onChange: (item: ReceivedLine, confirmed: boolean) => void;
}

/** Shows a line with its sent and its received quantity. */
export const TransferReceiptLineCard = memo(function ReceiptLineCard({
  item,
  authority,
  done,
  onPress,
  onChange,
}: Props) {
  const { itemName, itemUseUnit, itemUnit, confirmed, maxItemQty = 0 } = item;
  const isOpen = Math.abs(item.outOrderDetailInQty ?? 0) < Math.abs(maxItemQty);
  const received: TextColor = !isOpen ? 'dark' : !done && arrivingTransfers.isShort(item) ? 'error' : 'primary';
  const figures: [label: string, quantity: number, color: TextColor][] = [
    [$t({ defaultMessage: '调拨数量({unit})' }, { unit: itemUseUnit }), item.maxItemUseQty ?? 0, 'dark'],
    [$t({ defaultMessage: '实收数量({unit})' }, { unit: itemUseUnit }), item.itemUseQty, received],
    [$t({ defaultMessage: '基本数量({unit})' }, { unit: itemUnit }), item.itemQty, received],
  ];
  return (
    <Card style={styles.card}>
      <View style={styles.row}>
        <View style={styles.facts}>
          <Text size="h1" color="dark" fontWeight="bold">
            {itemName}
          </Text>
          <View style={styles.spec}>
            <Text size="h4" color="grey">
              {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: item.itemSpec || '--' })}
            </Text>
            {!!item.itemLotNumber && <LotNumber number={item.itemLotNumber} />}
          </View>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '条码：{barcode}' }, { barcode: item.itemBarcode || getBarcode(item.itemBarcodes) })}
          </Text>
          {!!item.itemPresentUseQty && (
            <Text size="h4" color="grey">
              {$t(
                { defaultMessage: '赠品：{presents}' },
                { presents: quantityIn(item.itemPresentUseQty, item.itemPresentUnit ?? itemUseUnit) },
              )}
            </Text>
          )}
          {!!item.itemMemo && (
            <Text size="h4" color="grey">
              {$t({ defaultMessage: '备注：' })}
              {item.itemMemo}
            </Text>
          )}
          <Price price={item.itemUsePrice || 0} unit={itemUseUnit} authority={authority} />
        </View>
        {!done && maxItemQty >= 0 && (
          <Touchable
            aria-label={$t({ defaultMessage: '修改{itemName}' }, { itemName })}
            onPress={() => onPress(item)}
            style={styles.edit}
          >
            <Icon name="edit" size={scaleFont(40)} color={primary_color} />
          </Touchable>
        )}
        {!done && <Check checked={confirmed} aria-label={itemName} onChange={(ticked) => onChange(item, ticked)} />}
      </View>
      <View style={styles.figures}>
        {figures.map(([label, quantity, color]) => (
          <View key={label} style={styles.figure}>
            <Text size="h2" color={color} fontWeight="bold">
              {round(quantity, 3, 'halfUp')}
            </Text>
            <Text size="sm" color="grey">
              {label}
            </Text>
          </View>
        ))}
      </View>
    </Card>
  );
});

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  facts: { flex: 1, gap: whitespace_xs },
  spec: { flexDirection: 'row', alignItems: 'center', gap: whitespace_sm },
  edit: { padding: whitespace },
  figures: { flexDirection: 'row', marginTop: whitespace },
  figure: { flex: 1, alignItems: 'center', gap: whitespace_xs },
});
