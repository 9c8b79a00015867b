import { ScrollView, StyleSheet, View } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { scanByCamera } from '#/components/media/CameraScanner';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { Scanner } from '#/devices/scanner/Scanner';
import type { Fact } from '#/documents/DocumentRow';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { type Step, useSteps } from '#/documents/steps';
import { useUnsureSaves } from '#/documents/unsureSaves';
import { GoodItem } from '#/screens/oms/oms-orders/GoodItem';
import { yuanOrZero } from '#/services/fund/money';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { AppointmentTag } from '#/trade/mall/outsideOrder/AppointmentTag';
import { awaitsPacking, getOmsOrder, type OmsOrder, printOMSOrder } from '#/trade/mall/outsideOrder/omsService';
import { outsideOrderState, outsideStoreFact } from '#/trade/mall/outsideOrder/outsideOrder';
import { packing } from '#/trade/mall/outsideOrder/outsideSteps';
import {
  isPicked,
  isToPick,
  keepTaken,
  moneyLeft,
  outsidePickingSlice,
  stillTaken,
  takenFor,
} from '#/trade/mall/outsideOrder/picking';
import { pickScanned } from '#/trade/mall/outsideOrder/scannedGoods';
import { useAcceptance } from '#/trade/mall/outsideOrder/useAcceptance';

export interface Params {
  id: number | string;
}

async function readOrder(id: Params['id']): Promise<OmsOrder> {
  const order = await getOmsOrder(id);
  if (!order) throw new Error($t({ defaultMessage: '订单不存在' }));
  keepTaken(order.id, (taken) => stillTaken(taken, order));
  return order;
}

/** Shows an order from an outside platform, whose goods are picked and packed here. */
function OutsideOrder({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params;
  const found = useLoad(() => readOrder(id), [id]);
  const reload = () => void found.reload();
  useReturn(navigation, reload);
  useUnsureSaves(reload);
  return <Loaded from={found}>{(order) => <OrderView navigation={navigation} order={order} reload={reload} />}</Loaded>;
}

const printing = (): Step<OmsOrder> => ({
  text: $t({ defaultMessage: '打印' }),
  isOffered: () => true,
  act: ({ id }) => printOMSOrder(id),
  after() {},
});

interface Props {
  navigation: ScreenNavigation;
  order: OmsOrder;
  reload: () => void;
}

function OrderView({ navigation, order: read, reload }: Props) {
  const { step: accept, shown } = useAcceptance(reload);
  const order = shown(read);
  const taken = useDocumentState(draftOf(outsidePickingSlice), (state) => takenFor(state, order.id));
  const take = useSteps(reload);
  const print = printing();
  useHeaderActions(navigation, [{ title: print.text, icon: 'printer', onPress: () => void take(print, order) }]);

  const now = { order, taken };
  const pack = packing();
  const isPicking = awaitsPacking(order);
  const lines = order.order_items.filter(isToPick);
  const picked = lines.filter((line) => isPicked(taken, line)).length;
  return (
    <Page>
      {isPicking && <Scanner onSuccess={(code) => take(pickScanned(), { ...now, code })} />}
      <ScrollView contentContainerStyle={styles.cards}>
        <OrderHead order={order} />
        <Card header={$t({ defaultMessage: '商品信息' })}>
          {order.order_items.map((line) => (
            <GoodItem key={line.id} order={order} line={line} taken={taken} take={take} />
          ))}
        </Card>
        <View style={styles.gap} />
        <OrderFacts order={order} />
      </ScrollView>
      {isPicking && (
        <ActionFooter
          left={
            <Text size="h3" color="dark">
              {$t({ defaultMessage: '已拣{picked}/{all}' }, { picked, all: lines.length })}
            </Text>
          }
          actions={[
            {
              text: $t({ defaultMessage: '扫一扫' }),
              type: 'warning',
              onPress: () => void scanByCamera(),
            },
            { text: pack.text, type: 'primary', onPress: () => void take(pack, now) },
          ]}
        />
      )}
      {accept.isOffered(order) && (
        <ActionFooter
          left={null}
          actions={[{ text: accept.text, type: 'primary', onPress: () => void take(accept, order) }]}
        />
      )}
    </Page>
  );
}

/** Shows the facts that are needed for packing. */
function OrderHead({ order }: Pick<Props, 'order'>) {
  const { platform_str = '', seq = '', receiver_name = '', receiver_phone = '' } = order;
  const window = order.formatted_expected_delivery_time;
  return (
    <InfoCard
      title={
        <View style={styles.title}>
          <Text size="h1" color="dark" fontWeight="bold" style={styles.name}>
            【{platform_str}】#{seq}
          </Text>
          {order.is_delivery_now === false && <AppointmentTag />}
          <Text size="h3" color="error" fontWeight="bold">
            {outsideOrderState(order)}
          </Text>
        </View>
      }
      facts={[
        [
          $t({ defaultMessage: '买家信息：' }),
          <Text key="buyer" size="h3" color="primary" tel={receiver_phone || undefined}>
            {receiver_name} {receiver_phone}
          </Text>,
        ],
        !!window?.length && [$t({ defaultMessage: '期望时间：' }), window.map((time) => time.slice(5, 16)).join('~')],
      ]}
    />
  );
}

const OrderFacts = ({ order }: Pick<Props, 'order'>) => (
  <InfoCard
    title={$t({ defaultMessage: '订单信息' })}
    facts={[
      [$t({ defaultMessage: '单号：' }), order.display_order_id] satisfies Fact,
      [$t({ defaultMessage: '下单时间：' }), order.created_at],
      outsideStoreFact(order),
      [$t({ defaultMessage: '合计：' }), yuanOrZero(moneyLeft(order))],
    ]}
  />
);

const styles = StyleSheet.create({
  cards: { paddingBottom: whitespace },
  gap: { height: whitespace },
  title: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  name: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'oms/oms-orders/order',
  component: OutsideOrder,
  options: { title: $t({ defaultMessage: '订单详情' }) },
});
