import dayjs from 'dayjs';
import { useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { CardPress } from '#/components/button/CardPress';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { OrderFid } from '#/components/goods/OrderFid';
import { useLoad } from '#/components/hooks/useLoad';
import { useDayFollowed, useToday } from '#/components/hooks/useToday';
import type { ListViewRef } from '#/components/list/ListView';
import { Money } from '#/components/money/Money';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Card } from '#/components/page/Card';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_sm } from '#/components/theme/themeTokens';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { useSteps } from '#/documents/steps';
import { WeatherStrip } from '#/screens/vio/request-orders-new/WeatherStrip';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dayState, nextRequestStep } from '#/trade/requisition/dayState';
import { getWheather } from '#/trade/requisition/requestCalendarService';
import { getRequestOrders, type ListedRequisition } from '#/trade/requisition/requestOrderService';
import { requestPrice } from '#/trade/requisition/requisition';
import { endingSteps } from '#/trade/requisition/requisitionSteps';

const SHOWN_PICTURES = 6;
const open = ({ orderFid: id, orderState, sendDate, inDate }: ListedRequisition) =>
  navigate('vio/request-orders-new/order', { id, isWaiting: orderState === 1, sendDate, inDate });

const readWeather = () =>
  getWheather({
    dateFrom: dayjs().subtract(2, 'day').format('YYYY-MM-DD'),
    dateTo: dayjs().add(2, 'day').format('YYYY-MM-DD'),
    branchNum: getSession().user.branchNum,
  });

async function findOrders({ page, limit, tab }: DocumentQuery, day: string): Promise<readonly ListedRequisition[]> {
  const { branchNum } = getSession().user;
  const { requestOrders } = await getRequestOrders(String(branchNum), {
    dateType: tab === 'received' ? '采购日' : '制单时间',
    ...paging(page, limit),
    orderFid: '',
    dateFrom: `${day} 00:00:00`,
    dateTo: `${day} 23:59:59`,
    stateCodes: '1,3,7',
  });
  return requestOrders;
}

interface CardProps {
  order: ListedRequisition;
  onChanged: () => void;
}

/** Shows one order of the day with its next step. */
function DayOrderCard({ order, onChanged }: CardProps) {
  const take = useSteps(onChanged);
  const { orderFid, posImages = [] } = order;
  const state = dayState(order);
  const told = (title: string, message?: string) => {
    Toast.success(message ?? title);
    onChanged();
  };
  const next = nextRequestStep(order);
  const steps = [
    ...endingSteps(told)
      .filter((step) => step.isOffered(order))
      .map((step) => ({ text: step.text, onPress: () => void take(step, order) })),
    next === 'decide' && may('要货单审核') && { text: $t({ defaultMessage: '审核' }), onPress: () => open(order) },
    next === 'return' && { text: $t({ defaultMessage: '退货申请' }), onPress: () => open(order) },
    next === 'receive' && {
      text: $t({ defaultMessage: '去收货' }),
      onPress: () => navigate('vio/transfer-confirm/orders'),
    },
  ];
  return (
    <CardPress onPress={() => open(order)}>
      <Card>
        <View style={styles.row}>
          <CardPress role="button" onPress={() => open(order)}>
            <OrderFid>{orderFid}</OrderFid>
          </CardPress>
          {!!state && <Tag type="primary">{state}</Tag>}
        </View>
        <View style={styles.row}>
          <ScrollView horizontal contentContainerStyle={styles.pictures}>
            {posImages.slice(0, SHOWN_PICTURES).map((image) => (
              <GoodsAvatar key={image.itemNum} compress images={[image]} />
            ))}
          </ScrollView>
          <Text color="grey" style={styles.count}>
            {$t({ defaultMessage: '共{count}件' }, { count: posImages.length })}
          </Text>
        </View>
        <View style={styles.row}>
          <Text color="grey">{$t({ defaultMessage: '订货金额' })}</Text>
          <Money price={order.orderTotalMoney ?? 0} authority={requestPrice(order)} />
        </View>
        <View style={styles.steps}>
          {steps.map(
            (each) =>
              each && (
                <Button key={each.text} size="xs" type="ghost" onPress={each.onPress}>
                  {each.text}
                </Button>
              ),
          )}
        </View>
      </Card>
    </CardPress>
  );
}

/** Shows the orders of a shop by day. */
function DayOrders({ navigation }: ScreenProps) {
  const today = useToday();
  const [day, setDay] = useDayFollowed(today);
  const weather = useLoad(readWeather, [today], { onError: tellFailure });
  const list = useRef<ListViewRef<ListedRequisition>>(null);
  return (
    <DocumentList<ListedRequisition>
      ref={list}
      navigation={navigation}
      limit={30}
      inputs={[day]}
      fetch={(query) => findOrders(query, day)}
      tabsLabel={dayjs(today).format('YYYY/MM')}
      tabs={[
        { key: 'ordered', title: $t({ defaultMessage: '订货' }) },
        { key: 'received', title: $t({ defaultMessage: '到货' }) },
      ]}
      bar={<WeatherStrip days={weather.error ? [] : weather.data} chosen={day} onChoose={setDay} />}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <DayOrderCard order={order} onChanged={() => void list.current?.renew()} />}
    />
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: whitespace_sm,
    paddingVertical: whitespace_sm,
  },
  count: { flexShrink: 0 },
  pictures: { alignItems: 'center', gap: whitespace_sm },
  steps: { flexDirection: 'row', justifyContent: 'flex-end', gap: whitespace },
});

export const StackScreen = defineScreen({
  name: 'vio/request-orders-new/orders',
  component: DayOrders,
  options: { title: $t({ defaultMessage: '要货单' }) },
});
