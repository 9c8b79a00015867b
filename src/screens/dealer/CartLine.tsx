import { StyleSheet, View } from 'react-native';
import { CardPress } from '#/components/button/CardPress';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { lineNotes } from '#/components/goods/lineNotes';
import { EditNotes } from '#/components/input/EditNotes';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import { getBarcode } from '#/services/goods/barcode';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { Amount } from '#/trade/wholesale/booking/Amount';
import { orderGoods, removeBookingLine } from '#/trade/wholesale/booking/booking';
import { LinePrice } from '#/trade/wholesale/booking/WholesaleGoodsCard';
import { cart } from '#/trade/wholesale/portal/dealerCart';
import type { WholesaleLine } from '#/trade/wholesale/wholesaleLines';

/** A line of the cart. A press opens it, a swipe to the left removes it. */
export function CartLine({ line }: { line: WholesaleLine }) {
  const { itemName, itemImage, itemBarcodes, itemBarcode, itemMemo, itemPresentUseQty, itemPresentUnit } = line;
  const notes = lineNotes(itemMemo);
  return (
    <View style={styles.row}>
      <SwipeRow onRemove={() => removeBookingLine(cart, line)}>
        <Card footer={notes.length > 0 && notes}>
          <CardPress onPress={() => navigate('dealer/detail', { item: line, doc: cart.key })} style={styles.body}>
            <GoodsAvatar compress url={itemImage} />
            <View style={styles.column}>
              <View style={styles.line}>
                <Text size="h3" fontWeight="bold" color="dark" numberOfLines={2} style={styles.name}>
                  {itemName}
                </Text>
                <LinePrice line={line} />
              </View>
              {!!itemPresentUseQty && (
                <Text size="md" color="grey">
                  {$t(
                    { defaultMessage: '赠品数量： {quantity}' },
                    { quantity: quantityIn(itemPresentUseQty, itemPresentUnit || line.itemUseUnit) },
                  )}
                </Text>
              )}
              <Text size="md" color="grey" numberOfLines={2}>
                {$t(
                  { defaultMessage: '条码：{barcode}' },
                  { barcode: getBarcode(itemBarcodes) || (itemBarcode ?? '') },
                )}
              </Text>
              <View style={styles.line}>
                <EditNotes value={itemMemo} onChange={(memo) => orderGoods(cart, { ...line, itemMemo: memo })} />
                <Amount booking={cart} line={line} onChange={(changed) => orderGoods(cart, changed)} />
              </View>
            </View>
          </CardPress>
        </Card>
      </SwipeRow>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { marginBottom: whitespace },
  body: { flexDirection: 'row', gap: whitespace },
  column: { flex: 1, gap: whitespace_xs },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
});
