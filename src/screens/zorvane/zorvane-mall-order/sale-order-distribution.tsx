import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { InfoCard } from '#/documents/InfoCard';
import { type Step, useSteps } from '#/documents/steps';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { difference } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import {
  cancelDistributionService,
  completeDistributionService,
  startDistributionService,
} from '#/trade/mall/saleOrder/handOver';
import { leaveWhen } from '#/trade/mall/saleOrder/leaveWhen';
import { OrderedGoods } from '#/trade/mall/saleOrder/OrderedGoods';
import { awaitsDistribution, isRefunded, linesOf, nameOf } from '#/trade/mall/saleOrder/saleOrder';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

export interface Params {
  saleOrderDetail: ZorvaneSaleOrder;
}

const isToGather = ({ distribution_detail_state }: ZorvaneSaleOrderDetail) => distribution_detail_state === 'UNDONE';

/** Sets or removes the mark of a line. `keep` receives the order with the changed line, so it isn't read again. */
const marking =
  (keep: (order: ZorvaneSaleOrder) => void) =>
  (line: ZorvaneSaleOrderDetail): Step<ZorvaneSaleOrder> => {
    const { detail_num, product_id, variant_id, variant } = line;
    const isOpen = isToGather(line);
    return {
      text: isOpen ? $t({ defaultMessage: '标记配完' }) : $t({ defaultMessage: '取消标记' }),
      isOffered: () => true,
      act: ({ id, pick_branch_id: branch_id }) =>
        isOpen
          ? startDistributionService({
              id,
              branch_id,
              details: [{ detail_num, product_id, variant_id, product_name: nameOf(line), variant }],
            })
          : cancelDistributionService({ id, detail_num }),
      after: (order) =>
        keep({
          ...order,
          sale_order_detail_dtos: linesOf(order).map((each) =>
            each.detail_num === detail_num
              ? { ...each, distribution_detail_state: isOpen ? 'SUCCESS' : 'UNDONE' }
              : each,
          ),
        }),
    };
  };

/** Returns the time at which the buyer comes, or the times for sending and delivery. */
function timeFacts({ pick_type, promise_start, promise_end }: ZorvaneSaleOrder): (Fact | false)[] {
  const [start, end] = [promise_start, promise_end].map((time) => time?.slice(0, 'YYYY-MM-DD HH:mm'.length));
  if (pick_type === 'SELF_PICK')
    return [[$t({ defaultMessage: '自提时间：' }), `${start ?? ''}~${end?.slice('YYYY-MM-DD '.length) ?? ''}`]];
  return [
    !!start && [$t({ defaultMessage: '配送时间：' }), start],
    !!end && [$t({ defaultMessage: '结束时间：' }), end],
  ];
}

/** Shows the lines of an order, which the store ticks off while it collects the goods. */
function SaleOrderDistribution(screen: ScreenProps<Params>) {
  const { navigation, route } = screen;
  const [order, setOrder] = useState(route.params.saleOrderDetail);
  const readAgain = async () => {
    const now = await leaveWhen(screen, (each) => !awaitsDistribution(each));
    if (now) setOrder(now);
  };
  const take = useSteps(() => void readAgain());
  const mark = marking(setOrder);
  const lines = linesOf(order).filter((line) => !isRefunded(line));
  const completion: Step<ZorvaneSaleOrder> = {
    text: $t({ defaultMessage: '完成配货' }),
    isOffered: () => true,
    act: ({ id }) => completeDistributionService({ id }),
    after: () => closeScreen(navigation, route),
  };
  return (
    <Page>
      <ScrollView>
        <InfoCard facts={[[$t({ defaultMessage: '单据编号：' }), order.id], ...timeFacts(order)]} />
        <Card>
          {lines.map((line) => {
            const step = mark(line);
            const { variant = '', product_attribute = '', param } = line;
            return (
              <OrderedGoods key={line.detail_num} type={order.type} line={line}>
                <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
                  {nameOf(line)}
                </Text>
                <View style={styles.row}>
                  <Text size="h4" color="grey" style={styles.left}>
                    {$t({ defaultMessage: '规格：' })}
                    {variant} {product_attribute}
                  </Text>
                  <Button
                    size="xs"
                    type={isToGather(line) ? 'primary' : 'ghost'}
                    onPress={() => void take(step, order)}
                  >
                    {step.text}
                  </Button>
                </View>
                <Text size="h4" color="dark">
                  {$t(
                    { defaultMessage: '配货数量： {amount}' },
                    { amount: difference(line.amount ?? 0, line.refund_amount ?? 0) },
                  )}
                  {!!param?.store_location &&
                    ` ${$t({ defaultMessage: '库位：{place}' }, { place: param.store_location })}`}
                </Text>
              </OrderedGoods>
            );
          })}
        </Card>
      </ScrollView>
      <ConfirmFooter disabled={lines.some(isToGather)} onPress={() => void take(completion, order)}>
        {completion.text}
      </ConfirmFooter>
    </Page>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  left: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-mall-order/sale-order-distribution',
  component: SaleOrderDistribution,
  options: { title: $t({ defaultMessage: '门店配货' }) },
});
