import { StyleSheet, View } from 'react-native';
import { OrderFid } from '#/components/goods/OrderFid';
import { Money } from '#/components/money/Money';
import { orNone } from '#/components/text/orNone';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { InfoCard } from '#/documents/InfoCard';
import { twoDecimals } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { mallOrderState, promisedTime, storeFact } from '#/trade/mall/saleOrder/orderTexts';
import type { ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

/** Returns a name with a number that a press dials. */
const person = (label: string, name = '', phone = ''): Fact | false =>
  !!(name || phone) && [
    label,
    <Text key="person" size="h3" color="primary" tel={phone || undefined}>
      {name} {phone}
    </Text>,
  ];

/** Shows the remarks of the buyer and of the store. */
export const renderMemo = ({ memo, inner_memo }: ZorvaneSaleOrder) => (
  <>
    <Text size="h3" color="dark">
      {$t({ defaultMessage: '备注：' })}
      {orNone(memo)}
    </Text>
    {!!inner_memo && (
      <Text size="h3" color="dark">
        {$t({ defaultMessage: '内部备注：' })}
        {inner_memo}
      </Text>
    )}
  </>
);

/** Shows the data for packing: the buyer, the time and the wishes. */
export function MallOrderHead({ order }: { order: ZorvaneSaleOrder }) {
  const promised = promisedTime(order);
  return (
    <InfoCard
      title={
        <View style={styles.title}>
          <OrderFid style={styles.number}>{order.id}</OrderFid>
          <Text size="h3" color="error" fontWeight="bold">
            {mallOrderState(order)}
          </Text>
        </View>
      }
      facts={[
        person($t({ defaultMessage: '收货人：' }), order.pick_name, order.pick_phone),
        !!promised && [
          order.pick_type === 'SELF_PICK' ? $t({ defaultMessage: '自提时间：' }) : $t({ defaultMessage: '配送时间：' }),
          promised,
        ],
      ]}
      footer={renderMemo(order)}
    />
  );
}

/** Shows the other data of the order, such as its store and payment. */
export const MallOrderFacts = ({ order }: { order: ZorvaneSaleOrder }) => (
  <InfoCard
    title={$t({ defaultMessage: '订单信息' })}
    facts={[
      !!order.pick_address && [$t({ defaultMessage: '收货地址：' }), order.pick_address],
      storeFact(order),
      order.pick_type === 'SELF_PICK' && [$t({ defaultMessage: '提货门店：' }), order.pick_branch_name],
      person($t({ defaultMessage: '买家：' }), order.member_name, order.member_phone),
      [$t({ defaultMessage: '下单时间：' }), order.created_at],
      [$t({ defaultMessage: '实付金额：' }), <Money key="paid" size="sm" price={twoDecimals(order.buyer_pay_money)} />],
    ]}
  />
);

const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  number: { flexShrink: 1 },
});
