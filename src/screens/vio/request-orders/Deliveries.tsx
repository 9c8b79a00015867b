import { Pressable, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { CollapseCard } from '#/components/page/CollapseCard';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Text } from '#/components/text/Text';
import { InfoCard } from '#/documents/InfoCard';
import { navigate } from '#/services/navigation/rootNavigation';
import { product, round } from '#/services/numbers/round';
import { authUser } from '#/services/rules/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/request/cart';
import { getAssociatedOrders } from '#/trade/request/requestCalendarService';
import { requestPrice } from '#/trade/request/requisition';
import { readSatisfaction } from '#/trade/request/satisfaction';

const fixed = (figure: number) => round(figure, 2, 'halfUp').toFixed(2);

const rateColor = (rate: number) => (rate < 1 ? 'primary' : rate > 1 ? 'error' : 'dark');

function Satisfactions({ order }: { order: Cart }) {
  const seesPrices = useSession(({ user }) => authUser(user.privileges, requestPrice(order)));
  const found = useLoad(() => readSatisfaction(order), [order]);
  return (
    <Loaded from={found} empty={<NoData />}>
      {(rows) =>
        rows.map(({ itemNum, itemName, requested, sent, received, missing, rate, lostMoney }) => (
          <InfoCard
            key={itemNum}
            title={itemName}
            facts={[
              [$t({ defaultMessage: '要货数量：' }), fixed(requested)],
              [$t({ defaultMessage: '调出数量：' }), fixed(sent)],
              [$t({ defaultMessage: '调入数量：' }), fixed(received)],
              [$t({ defaultMessage: '差额数量：' }), fixed(missing)],
              [
                $t({ defaultMessage: '满足率：' }),
                <Text key="rate" size="h3" color={rateColor(rate)}>{`${fixed(product(rate, 100))}%`}</Text>,
              ],
              seesPrices && [$t({ defaultMessage: '缺货金额：' }), fixed(lostMoney)],
            ]}
          />
        ))
      }
    </Loaded>
  );
}

function SentOrders({ orderFid, branchNum }: Pick<Cart, 'orderFid' | 'branchNum'>) {
  const found = useLoad(async () => (await getAssociatedOrders(orderFid))?.out_orders ?? [], [orderFid]);
  return (
    <Loaded from={found} empty={<NoData />}>
      {(sent) =>
        sent.map(({ orderFid: id, shipOrderV4DTOS }) => (
          <View key={id}>
            <Pressable role="button" onPress={() => navigate('vio/transfer-out-orders/order', { id })}>
              <InfoCard facts={[[$t({ defaultMessage: '调出单' }), id]]} />
            </Pressable>
            <ListItem
              title={$t({ defaultMessage: '配送跟踪' })}
              arrow
              onPress={() => navigate('vio/request-orders/logistics-tracking', { id, branchNum })}
            />
            {shipOrderV4DTOS?.map(({ shipOrderFid, carNo, personnelName, userPhone }) => (
              <InfoCard
                key={shipOrderFid}
                facts={[
                  [$t({ defaultMessage: '发车单' }), shipOrderFid],
                  [$t({ defaultMessage: '车辆' }), carNo],
                  [$t({ defaultMessage: '驾驶员' }), personnelName],
                  [$t({ defaultMessage: '联系方式' }), userPhone],
                ]}
              />
            ))}
          </View>
        ))
      }
    </Loaded>
  );
}

/** What has been delivered of an audited requisition. Each part is read when it is opened. */
export const Deliveries = ({ order }: { order: Cart }) => (
  <>
    <CollapseCard title={$t({ defaultMessage: '调出单' })} defaultActive={false}>
      <SentOrders orderFid={order.orderFid} branchNum={order.branchNum} />
    </CollapseCard>
    <CollapseCard title={$t({ defaultMessage: '满足率' })} defaultActive={false}>
      <Satisfactions order={order} />
    </CollapseCard>
  </>
);
