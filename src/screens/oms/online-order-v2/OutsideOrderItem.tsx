import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { Touchable } from '#/components/button/Touchable';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { Card } from '#/components/page/Card';
import { Timer } from '#/components/page/Timer';
import { Icon } from '#/components/text/Icon';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { twoDecimals } from '#/services/fund/money';
import type { OmsShopOrder } from '#/services/mall/omsOrderService';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { AppointmentTag } from '#/trade/mall/outsideOrder/AppointmentTag';
import { awaitsAcceptance } from '#/trade/mall/outsideOrder/omsService';
import {
  isAboutOneProduct,
  isTimed,
  outsideOrderState,
  outsideStoreFact,
  pickingState,
} from '#/trade/mall/outsideOrder/outsideOrder';
import { amountLeft, moneyLeft } from '#/trade/mall/outsideOrder/picking';

interface Props {
  order: OmsShopOrder;
  /** Shows the goods to pack and the deadline. */
  isToPack: boolean;
  onPress: () => void;
  /** The button that accepts the order, if the user may do so. */
  accept?: { text: string; onPress: () => void };
}

export function OutsideOrderItem({ order, isToPack, onPress, accept }: Props) {
  const { platform_str = '', seq = '', receiver_name = '', receiver_phone = '', created_at = '' } = order;
  const lines = order.order_items ?? [];
  const [label, store] = outsideStoreFact(order);
  return (
    // Buttons can't be nested. Beside another button the card has no role, and the number is the button that opens it.
    <Touchable role={accept ? undefined : 'button'} onPress={onPress}>
      <Card
        header={
          <View style={styles.row}>
            <View style={[styles.row, styles.left]}>
              <Text size="h1" color="dark" fontWeight="bold" onPress={accept && onPress}>
                【{platform_str}】#{seq}
              </Text>
              {order.is_delivery_now === false && <AppointmentTag />}
              {isToPack && order.formatted_expected_delivery_time?.[1] && (
                <Icon name="alarm" size={scaleSize(32)} color={primary_color} />
              )}
              {isToPack && order.out_of_stock && <Tag type="warning">{$t({ defaultMessage: '缺货' })}</Tag>}
            </View>
            {accept ? (
              <Button size="sm" type="primary" onPress={accept.onPress}>
                {accept.text}
              </Button>
            ) : (
              <Text size="h3" color="error" fontWeight="bold">
                {awaitsAcceptance(order) ? $t({ defaultMessage: '接单' }) : outsideOrderState(order)}
              </Text>
            )}
          </View>
        }
        footer={
          <Text size="h3" color="dark">
            {$t(
              { defaultMessage: '共{count}件 合计：¥{money}' },
              {
                count: sum(lines.map(amountLeft)),
                money: twoDecimals(moneyLeft(order)),
              },
            )}
          </Text>
        }
      >
        <View style={styles.facts}>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '买家信息：' })}
            {receiver_name} {receiver_phone}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '下单时间：' })}
            {created_at}
          </Text>
          <Text size="h4" color="grey">
            {label}
            {store}
          </Text>
        </View>
        {isAboutOneProduct(order) ? (
          <OneProduct order={order} />
        ) : (
          lines.map((line) => <Line key={line.id} {...line} />)
        )}
        {isToPack && isTimed(order) && (
          <Timer.Consumer>{(now) => <PickingTime order={order} now={now} />}</Timer.Consumer>
        )}
      </Card>
    </Touchable>
  );
}

type OrderLine = NonNullable<OmsShopOrder['order_items']>[number];

const Line = (line: OrderLine) => (
  <View style={styles.row}>
    <Text size="h3" color="dark" style={styles.left}>
      {line.title}
    </Text>
    <Text size="h3" color="dark">
      x{amountLeft(line)}
    </Text>
  </View>
);

function OneProduct({ order }: Pick<Props, 'order'>) {
  const [first] = order.order_items ?? [];
  if (!first) return null;
  return (
    <GoodsItem url={first.image_url} itemName={order.title ?? ''} itemSpec={first.spec_name}>
      <Text size="h4" color="dark">
        {$t({ defaultMessage: '数量：x{num}' }, { num: first.num ?? 0 })}
      </Text>
    </GoodsItem>
  );
}

function PickingTime({ order, now }: Pick<Props, 'order'> & { now: number }) {
  const state = pickingState(order, now);
  if (!state) return null;
  return (
    <View style={styles.time}>
      <Text size="h3" color={state.isLate ? 'error' : 'primary'}>
        {state.isLate ? $t({ defaultMessage: '已超时' }) : $t({ defaultMessage: '已拣货' })}
      </Text>
      <Timer time={state.since} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  left: { flex: 1 },
  facts: { gap: whitespace_xs, marginBottom: whitespace },
  time: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: whitespace,
    marginTop: whitespace,
  },
});
