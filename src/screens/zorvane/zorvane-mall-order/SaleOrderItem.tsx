import { StyleSheet, View } from 'react-native';
import { OrderFid } from '#/components/goods/OrderFid';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { twoDecimals } from '#/services/fund/money';
import type { ZorvaneSystemSetting } from '#/services/mall/mallSettings';
import { $t } from '#/services/text/intl';
import { deliveriesToday, isCycle } from '#/trade/mall/saleOrder/cycle';
import { LineState, OrderedGoods } from '#/trade/mall/saleOrder/OrderedGoods';
import { mallOrderState, noticeText, showOrderNum, storeFact } from '#/trade/mall/saleOrder/orderTexts';
import { isGathering, linesOf, nameOf } from '#/trade/mall/saleOrder/saleOrder';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

/** The largest number of lines on a card. */
const MOST_LINES = 5;

/** Returns the lines of a card. For a cycle purchase these are today's deliveries. */
function shownLines(order: ZorvaneSaleOrder): ZorvaneSaleOrderDetail[] {
  const lines = linesOf(order);
  const [first] = lines;
  if (isCycle(order) && first) return [{ ...first, amount: deliveriesToday(order) || 1 }];
  return lines.slice(0, MOST_LINES);
}

const specOf = ({ variant = '', product_attribute = '', barcode }: ZorvaneSaleOrderDetail): string =>
  `${variant} ${product_attribute} ${barcode ? `(${barcode})` : ''}`;

interface Props {
  order: ZorvaneSaleOrder;
  system: ZorvaneSystemSetting;
  onPress: () => void;
}

/** Shows an order in the list with its goods. */
export function SaleOrderItem({ order, system, onPress }: Props) {
  const lines = linesOf(order);
  return (
    <Card
      onPress={onPress}
      header={
        <View style={styles.row}>
          <OrderFid style={styles.left}>{showOrderNum(order.id, system.order_no_masking) || order.refund_id}</OrderFid>
          <Text size="h3" color="error" fontWeight="bold">
            {mallOrderState(order)}
          </Text>
        </View>
      }
      footer={<Foot order={order} count={lines.length || (order.refund_order_details?.length ?? 0)} />}
    >
      {shownLines(order).map((line) => (
        <OrderedGoods key={line.detail_num} marksGroups type={order.type} line={line}>
          <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
            {nameOf(line)}
          </Text>
          <Text size="h4" color="grey">
            {specOf(line)}
          </Text>
          <View style={styles.row}>
            <Text size="h4" color="dark" style={styles.left}>
              {$t({ defaultMessage: '数量：x{amount}' }, { amount: line.amount })}
            </Text>
            {!isGathering(order) && <LineState>{line.item_state_desc}</LineState>}
          </View>
        </OrderedGoods>
      ))}
    </Card>
  );
}

function Foot({ order, count }: { order: ZorvaneSaleOrder; count: number }) {
  const { member_name = '', member_phone = '', buyer_pay_money, delivery_notice_record_dto: notice } = order;
  const [label, store] = storeFact(order);
  const isToBeSent = order.pick_type === 'DELIVERY' && order.display_state === 'PAID' && order.promise_start;
  return (
    <View style={styles.foot}>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '买家：' })}
        {member_name} {member_phone}
      </Text>
      <View style={styles.row}>
        <Text size="h4" color="grey" style={styles.left}>
          {label}
          {store}
        </Text>
        {notice && (
          <Text size="h4" color="error">
            {noticeText(notice)}
          </Text>
        )}
      </View>
      <Text size="h3" color="dark">
        {$t({ defaultMessage: '共{count}份商品 实付¥{money}' }, { count, money: twoDecimals(buyer_pay_money) })}
      </Text>
      {isToBeSent && (
        <Text size="h4" color="warning">
          {$t({ defaultMessage: '预计发货时间：{time}' }, { time: isToBeSent.slice(0, 16) })}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  left: { flex: 1 },
  foot: { gap: whitespace_xs },
});
