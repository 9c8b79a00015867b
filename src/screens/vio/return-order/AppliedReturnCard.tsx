import { Pressable, StyleSheet, View } from 'react-native';
import { CardPress } from '#/components/button/CardPress';
import { SetAmount } from '#/components/input/SetAmount';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { matchingLine } from '#/documents/matchingLine';
import { type AppliedReturn, changeQuantity, isStored } from '#/screens/vio/return-order/appliedReturns';
import { lineKey } from '#/services/documents/lineKey';
import { quantityIn } from '#/services/documents/quantityText';
import { navigate } from '#/services/navigation/rootNavigation';
import { moneyText } from '#/services/numbers/moneyText';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { PURCHASE_RETURN_PRICE, removePurchaseReturnLine } from '#/trade/purchase/return/returnDocument';
import { returnTotals } from '#/trade/purchase/return/returnLines';

interface LineProps {
  from: AppliedReturn;
  line: ReturnOrderLine;
}

function AppliedLine({ from, line }: LineProps) {
  const isFixed = isStored(from.order);
  const open = () =>
    navigate('vio/return-order/internal-apply-back-detail', {
      originItem: matchingLine(from.applied.details, line) ?? line,
      itemUseQty: line.itemUseQty,
      onChange: (quantity) => changeQuantity(from, line, quantity),
    });
  return (
    <SwipeRow onRemove={isFixed ? undefined : () => removePurchaseReturnLine(from.document, line)}>
      <CardPress disabled={isFixed} onPress={open} style={styles.line}>
        <View style={styles.row}>
          <Pressable role="button" disabled={isFixed} onPress={open} style={styles.name}>
            <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
              {line.itemName}
            </Text>
          </Pressable>
          <Price price={line.itemUsePrice} unit={line.itemUseUnit} authority={PURCHASE_RETURN_PRICE} />
        </View>
        <View style={styles.row}>
          <Text size="md" color="grey" style={styles.name}>
            {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec ?? '' })}
          </Text>
          {isFixed ? (
            <Text size="h3" color="dark">
              {quantityIn(line.itemUseQty, line.itemUseUnit)}
            </Text>
          ) : (
            <SetAmount value={line.itemUseQty} onChange={(quantity) => changeQuantity(from, line, quantity)} />
          )}
        </View>
      </CardPress>
    </SwipeRow>
  );
}

/** Shows the goods that are returned to one supplier. A stored return can't be changed. */
export function AppliedReturnCard({ from }: { from: AppliedReturn }) {
  const { order } = from;
  const { count, amount, money } = returnTotals(order.details);
  const mayPrice = useMay(PURCHASE_RETURN_PRICE);
  return (
    <Card
      style={styles.card}
      header={
        <View style={styles.row}>
          <Text size="h2" color="dark" fontWeight="bold" style={styles.name}>
            {order.supplierName}
          </Text>
          {isStored(order) && (
            <Tag type="primary">{$t({ defaultMessage: '已提交：{orderFid}' }, { orderFid: order.orderFid })}</Tag>
          )}
        </View>
      }
      footer={
        <View style={styles.row}>
          <Text size="md" color="dark">
            {$t({ defaultMessage: '品项：{count}' }, { count })}
          </Text>
          <Text size="md" color="dark">
            {$t({ defaultMessage: '数量：{amount}' }, { amount })}
          </Text>
          <Text size="md" color="dark">
            {$t({ defaultMessage: '合计：' })}
            <Text color="error">¥{mayPrice ? moneyText(money) : '***'}</Text>
          </Text>
        </View>
      }
    >
      {order.details.map((line) => (
        <AppliedLine key={`${lineKey(line)},${line.orderDetailNum}`} from={from} line={line} />
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  line: { gap: whitespace_xs, paddingVertical: whitespace, backgroundColor: '#fff' },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
});
