import dayjs from 'dayjs';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { LotNumber } from '#/components/goods/LotNumber';
import { Check } from '#/components/input/Check';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { CardFooterNotes } from '#/components/page/CardFooterNotes';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { bookedMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { getBarcode } from '#/services/goods/barcode';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import type { ReceivedLine } from '#/trade/transfer/in/receivedLine';
import { BasketRow } from '#/trade/transfer/out/BasketRow';

interface Props {
  line: ReceivedLine;
  /** The right to see the price and the money. */
  authority: string;
  onPress: (line: ReceivedLine) => void;
  /** Adds a box that selects the line. */
  onCheck?: (line: ReceivedLine, checked: boolean) => void;
}

function factsOf(line: ReceivedLine): (Fact | false)[] {
  const { itemOrderNumber, itemNoteInfo } = line;
  return [
    itemOrderNumber !== undefined && [$t({ defaultMessage: '商品序号：' }), itemOrderNumber],
    [$t({ defaultMessage: '条码：' }), line.itemBarcode || getBarcode(line.itemBarcodes)],
    !!itemNoteInfo && hasFeature('itemNote') && [$t({ defaultMessage: '注意事项：' }), itemNoteInfo],
    line.sentUseQty !== undefined && [
      $t({ defaultMessage: '调拨数量：' }),
      quantityIn(line.sentUseQty, line.itemUseUnit),
    ],
  ];
}

/** Returns the facts at the foot of the card. */
const notesOf = ({ itemProducingDate, itemPresentUseQty, itemPresentUnit, itemMemo }: ReceivedLine) =>
  [
    !!itemProducingDate &&
      hasFeature('producingDate') &&
      ([$t({ defaultMessage: '生产日期' }), dayjs(itemProducingDate).format('YYYY-MM-DD')] as const),
    !!itemPresentUseQty && ([$t({ defaultMessage: '赠品' }), quantityIn(itemPresentUseQty, itemPresentUnit)] as const),
    !!itemMemo && ([$t({ defaultMessage: '备注' }), itemMemo] as const),
  ].filter((note) => note !== false);

/** Shows a line of a transfer-in order. */
export const TransferInLineCard = memo(function TransferInLineCard({ line, authority, onPress, onCheck }: Props) {
  const { itemName, itemUseUnit, itemUnit, itemLotNumber } = line;
  const notes = notesOf(line).map(([label, value]) => <CardFooterNotes key={label} label={label} value={value} />);
  return (
    <Card style={styles.card} footer={notes.length > 0 && notes}>
      <View style={styles.row}>
        {onCheck && (
          <Check checked={line.confirmed} aria-label={itemName} onChange={(checked) => onCheck(line, checked)} />
        )}
        <Touchable onPress={() => onPress(line)} style={styles.line}>
          <View style={styles.ends}>
            <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2} style={styles.name}>
              {itemName}
            </Text>
            <Money size="sm" price={bookedMoney(line)} authority={authority} />
          </View>
          {factsOf(line).map(
            (fact) =>
              fact && (
                <Text key={fact[0]} size="md" color="grey">
                  {fact[0]}
                  {fact[1]}
                </Text>
              ),
          )}
          <View style={styles.ends}>
            <View style={styles.facts}>
              <Price price={line.itemUsePrice || 0} unit={itemUseUnit} authority={authority} />
              {!!itemLotNumber && <LotNumber number={itemLotNumber} />}
            </View>
            <Text size="h3" color="dark">
              {quantityIn(line.itemUseQty, itemUseUnit)}
              {itemUseUnit !== itemUnit && <Text color="light">/{quantityIn(line.itemQty, itemUnit)}</Text>}
            </Text>
          </View>
          <BasketRow line={line} authority={authority} />
        </Touchable>
      </View>
    </Card>
  );
});

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  line: { flex: 1, gap: whitespace_xs },
  ends: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
  facts: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace_sm },
});
