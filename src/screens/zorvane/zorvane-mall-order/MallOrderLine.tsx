import { Pressable, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import type { Step } from '#/documents/steps';
import { Difference } from '#/screens/zorvane/zorvane-mall-order/Difference';
import { twoDecimals } from '#/services/fund/money';
import { perUnit } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { pickUpLine, shipLine, weighLine } from '#/trade/mall/saleOrder/lineSteps';
import { LineState, OrderedGoods } from '#/trade/mall/saleOrder/OrderedGoods';
import {
  awaitsWeighing,
  isForPickUp,
  isGathering,
  isToWeigh,
  type LineAtHand,
  nameOf,
} from '#/trade/mall/saleOrder/saleOrder';
import { openRefund } from '#/trade/mall/saleOrder/saleOrderSteps';
import type { ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

interface Props {
  now: LineAtHand;
  line: ZorvaneSaleOrderDetail;
  take: (step: Step<LineAtHand>, now: LineAtHand) => Promise<void>;
  onWeigh: (weight: number) => void;
}

/** Shows a line of the order. If its next step is weighing or shipping, a press starts it. */
export function MallOrderLine({ now, line, take, onWeigh }: Props) {
  const { order, weights } = now;
  const next = [weighLine(onWeigh), shipLine()].find((step) => step.isOffered(now));
  const press = () => next && void take(next, now);
  const { variant = '', product_attribute = '', param, refund_amount = 0 } = line;
  const goods = (
    <OrderedGoods type={order.type} line={line}>
      <View style={styles.row}>
        <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2} style={styles.left}>
          {nameOf(line)}
        </Text>
        <Text size="h3" color="dark">
          ￥{twoDecimals(line.raw_money)}
        </Text>
      </View>
      {!!line.barcode && (
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '商品条码：{barcode}' }, { barcode: line.barcode })}
        </Text>
      )}
      <View style={styles.row}>
        <Text size="h4" color="grey" style={styles.left}>
          {perUnit($t({ defaultMessage: '单价：￥{price}' }, { price: twoDecimals(line.price) }), variant)}{' '}
          {product_attribute}
        </Text>
        <Text size="h4" color="dark">
          {$t({ defaultMessage: '实付￥{money}' }, { money: twoDecimals(line.money) })}
        </Text>
      </View>
      <Difference of={line.weight_diff_money} unit=" ￥" />
      <View style={styles.row}>
        <View style={styles.left}>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '数量：{amount}' }, { amount: line.amount })}
            {!!param?.store_location && ` ${$t({ defaultMessage: '库位：{place}' }, { place: param.store_location })}`}
          </Text>
          <Difference of={line.weight_diff} unit={$t({ defaultMessage: '数量：' })} />
          {refund_amount > 0 && (
            <Text size="h4" color="grey">
              {$t({ defaultMessage: '退款数量： {amount}' }, { amount: refund_amount })}
            </Text>
          )}
          {line.weight_diff_flag && (
            <Text size="h4" color={weights[now.line] === undefined ? 'grey' : 'primary'}>
              {$t({ defaultMessage: '重量：{weight}kg' }, { weight: weights[now.line] ?? line.weight ?? 0 })}
            </Text>
          )}
          {isToWeigh(line) && awaitsWeighing(order) && isForPickUp(order) && (
            <Text size="h4" color="warning">
              {$t({ defaultMessage: '需先完成多退少补，再提货' })}
            </Text>
          )}
          {next && (
            <Text size="h4" color="primary" onPress={press} aria-label={`${next.text} ${nameOf(line)}`}>
              {next.text} ›
            </Text>
          )}
        </View>
        <State now={now} line={line} take={take} />
      </View>
    </OrderedGoods>
  );
  // Assistive technology would call the buttons of a disabled line disabled, too.
  if (!next) return goods;
  return (
    // A line may contain buttons, so it isn't one itself. Its text names the next step.
    <Pressable onPress={press} style={({ pressed }) => pressed && styles.pressed}>
      {goods}
    </Pressable>
  );
}

/** Shows the state of the line, or the button that hands it over. */
function State({ now, line, take }: Omit<Props, 'onWeigh'>) {
  const pickUp = pickUpLine();
  if (isGathering(now.order)) return null;
  if (pickUp.isOffered(now)) {
    return (
      <Button size="xs" type="primary" onPress={() => void take(pickUp, now)}>
        {pickUp.text}
      </Button>
    );
  }
  const { refund_id, item_state_desc } = line;
  return <LineState onPress={refund_id ? () => openRefund(refund_id) : undefined}>{item_state_desc}</LineState>;
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.6 },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: whitespace },
  left: { flex: 1 },
});
