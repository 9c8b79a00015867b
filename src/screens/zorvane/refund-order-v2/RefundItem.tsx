import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { OrderFid } from '#/components/goods/OrderFid';
import { Card } from '#/components/page/Card';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import type { Step } from '#/documents/steps';
import { moneyText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { ONLY_MONEY, refundStates, refundTypes } from '#/trade/mall/refundOrder/refundKinds';
import type { ZorvaneRefundOrder } from '#/trade/mall/refundOrder/refundOrderService';
import { type RefundAtHand, refundSteps } from '#/trade/mall/refundOrder/refundSteps';

/** The number of pictures that fit into a row. */
const MOST_PICTURES = 5;

interface Props {
  now: RefundAtHand;
  take: (step: Step<RefundAtHand>, now: RefundAtHand) => Promise<void>;
  onPress: () => void;
}

/** Shows a refund in the list, with the store's decisions. */
export function RefundItem({ now, take, onPress }: Props) {
  const { refund } = now;
  const steps = refundSteps().filter((step) => step.isOffered(now));
  return (
    <View style={styles.card}>
      <Card
        onPress={onPress}
        header={
          <View style={[styles.row, styles.head]}>
            <OrderFid>{refund.refund_id}</OrderFid>
            <Text size="h4" color="grey">
              {refund.start_at}
            </Text>
          </View>
        }
      >
        <Goods refund={refund} />
        <Facts refund={refund} />
      </Card>
      {steps.length > 0 && (
        <View style={[styles.row, styles.steps]}>
          {steps.map((step, place) => (
            <Button key={step.text} size="sm" type={place ? 'primary' : 'ghost'} onPress={() => void take(step, now)}>
              {step.text}
            </Button>
          ))}
        </View>
      )}
    </View>
  );
}

function Goods({ refund: { images = [], discount_money = 0 } }: { refund: ZorvaneRefundOrder }) {
  return (
    <View style={styles.row}>
      {images.slice(0, MOST_PICTURES).map(({ url }, place) => (
        <View key={place}>
          <GoodsAvatar compress url={url} />
          {discount_money > 0 && (
            <Tag type="warning" style={styles.badge}>
              {$t({ defaultMessage: '折扣' })}
            </Tag>
          )}
        </View>
      ))}
    </View>
  );
}

function Facts({ refund }: { refund: ZorvaneRefundOrder }) {
  const { member_name = '', member_phone = '', money, transferMoney, refund_type = '' } = refund;
  return (
    <View style={styles.facts}>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '买家：' })}
        {member_name} {member_phone}
      </Text>
      <Text size="h3" color="dark">
        {$t(
          { defaultMessage: '共{count}份商品 退款¥{money}' },
          { count: refund.refund_order_details?.length ?? 0, money: moneyText(money) },
        )}
        {!!transferMoney && $t({ defaultMessage: '(含配送费¥{money})' }, { money: moneyText(transferMoney) })}
      </Text>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '下单门店：' })}
        {refund.branch_name}
      </Text>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '退款状态：' })}
        {refundStates()[refund.refund_state]}
      </Text>
      <Text size="h4" color="grey">
        {$t({ defaultMessage: '退款类型：' })}
        <Text color={refund_type === ONLY_MONEY ? 'error' : 'grey'}>{refundTypes()[refund_type]}</Text>
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  // With large letters the time wraps to a second line.
  head: { flexWrap: 'wrap', justifyContent: 'space-between' },
  card: { backgroundColor: '#fff' },
  steps: { justifyContent: 'flex-end', paddingHorizontal: whitespace_lg, paddingBottom: whitespace },
  badge: { position: 'absolute', top: 0, left: 0 },
  facts: { gap: whitespace_xs, paddingTop: whitespace },
});
