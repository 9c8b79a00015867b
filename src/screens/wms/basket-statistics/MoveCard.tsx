import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { type BasketMove, type BasketTab, figuresOf } from '#/screens/wms/basket-statistics/basketStatistics';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';

interface Props {
  tab: BasketTab;
  move: BasketMove;
}

/** Shows baskets of one kind: the rest, or a single move. */
export function MoveCard({ tab, move }: Props) {
  const { quantity, money } = figuresOf(tab, move);
  const name = move.itemName ? `${move.containerName}-${move.itemName}` : move.containerName;
  return (
    <Card>
      {tab === 'detail' && (
        <View style={styles.row}>
          <Text size="h4" color="grey">
            {move.basketBorrowOrderFid}
          </Text>
          <Text size="h4" color="grey">
            {move.createTime && dayjs(move.createTime).format('YYYY-MM-DD: HH:mm')}
          </Text>
        </View>
      )}
      <View style={styles.row}>
        <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
          {name}
        </Text>
        <Text size="h4" color="dark">
          {quantity}
        </Text>
      </View>
      <View style={styles.row}>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '单价：¥{price}' }, { price: unitPriceText(move.unitPrice) })}
        </Text>
        <Text size="h4" color="dark">
          {money}
        </Text>
      </View>
      {tab === 'detail' && !!move.memo && (
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '备注：' })}
          {move.memo}
        </Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace, paddingVertical: whitespace_xs },
  name: { flex: 1 },
});
