import { StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { CollapseCard } from '#/components/page/CollapseCard';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Text } from '#/components/text/Text';
import { bottom_border_color, whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { navigate } from '#/services/navigation/rootNavigation';
import { moneyText } from '#/services/numbers/moneyText';
import { product, round } from '#/services/numbers/round';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { getRequisitionResults } from '#/trade/requisition/requestCalendarService';
import { requestPrice } from '#/trade/requisition/requisition';
import { readSatisfaction } from '#/trade/requisition/satisfaction';
import { documentLink } from '#/trade/tiles/documentLink';

const fixed = (figure: number) => round(figure, 2, 'halfUp').toFixed(2);

const rateColor = (rate: number) => (rate < 1 ? 'primary' : rate > 1 ? 'error' : 'dark');

interface FigureProps {
  title: string;
  value: string;
  color?: 'primary' | 'error' | 'dark';
}

const Figure = ({ title, value, color = 'dark' }: FigureProps) => (
  <Text color="grey" style={styles.figure}>
    {title}
    <Text color={color}>{value}</Text>
  </Text>
);

function Satisfactions({ order }: { order: Cart }) {
  const seesPrices = useMay(requestPrice(order));
  const found = useLoad(() => readSatisfaction(order), [order]);
  return (
    <Loaded from={found} empty={<NoData />}>
      {(rows) =>
        rows.map(({ itemNum, itemName, requested, sent, received, missing, rate, lostMoney }) => (
          <View key={itemNum} style={styles.goods}>
            <Text size="h3" color="dark" fontWeight="bold">
              {itemName}
            </Text>
            <View style={styles.figures}>
              <Figure title={$t({ defaultMessage: '要货数量：' })} value={fixed(requested)} />
              <Figure title={$t({ defaultMessage: '调出数量：' })} value={fixed(sent)} />
              <Figure title={$t({ defaultMessage: '调入数量：' })} value={fixed(received)} />
              <Figure title={$t({ defaultMessage: '差额数量：' })} value={fixed(missing)} />
              <Figure
                title={$t({ defaultMessage: '满足率：' })}
                value={`${fixed(product(rate, 100))}%`}
                color={rateColor(rate)}
              />
              {seesPrices && <Figure title={$t({ defaultMessage: '缺货金额：' })} value={moneyText(lostMoney)} />}
            </View>
          </View>
        ))
      }
    </Loaded>
  );
}

function SentOrder({ id }: { id: string }) {
  const open = documentLink('调出单', id);
  return <ListItem title={$t({ defaultMessage: '调出单' })} extra={id} arrow={!!open} onPress={open} />;
}

function SentOrders({ orderFid, branchNum }: Pick<Cart, 'orderFid' | 'branchNum'>) {
  const found = useLoad(async () => (await getRequisitionResults(orderFid))?.out_orders ?? [], [orderFid]);
  return (
    <Loaded from={found} empty={<NoData />}>
      {(sent) =>
        sent.map(({ orderFid: id, shipOrderV4DTOS }) => (
          <View key={id}>
            <SentOrder id={id} />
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

/** Shows the deliveries of an audited requisition. Each part is read when it is opened. */
export const Deliveries = ({ order }: { order: Cart }) => (
  <View style={styles.deliveries}>
    <CollapseCard title={$t({ defaultMessage: '调出单' })} defaultActive={false}>
      <SentOrders orderFid={order.orderFid} branchNum={order.branchNum} />
    </CollapseCard>
    <CollapseCard title={$t({ defaultMessage: '满足率' })} defaultActive={false}>
      <Satisfactions order={order} />
    </CollapseCard>
  </View>
);

const styles = StyleSheet.create({
  // The lines of the order follow.
  deliveries: { marginBottom: whitespace },
  goods: {
    gap: whitespace_xs,
    paddingVertical: whitespace_sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  figures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: whitespace_sm },
  // Three figures fit into a line; long ones take the space that they need.
  figure: { minWidth: '31%' },
});
