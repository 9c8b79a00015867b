import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { Check } from '#/components/input/Check';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { moneyFact } from '#/documents/moneyFact';
import { paging } from '#/services/http/paging';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { ownRegions } from '#/services/partners/regions';
import { $t } from '#/services/text/intl';
import { SALE_PRICE } from '#/trade/wholesale/sale/sale';
import { getSaleOrders } from '#/trade/wholesale/sale/saleService';
import type { ListedSaleOrder } from '#/trade/wholesale/wholesaleOrders';

export interface Params {
  clientFid: string;
  /** The chosen sale. */
  orderFid?: string;
  onChange: (orderFid: string) => void;
}

/** The tabs, whose keys are the numbers of days back from today. */
const spans = () => [
  { key: '7', title: $t({ defaultMessage: '最近7天' }) },
  { key: '30', title: $t({ defaultMessage: '近30天' }) },
];

const findSales = ({ page, limit, keywords, tab }: DocumentQuery, clientFid: string) =>
  getSaleOrders({
    ...paging(page, limit),
    dateFrom: dayjs().subtract(Number(tab), 'day').format('YYYY-MM-DD 00:00:00'),
    dateTo: dayjs().format('YYYY-MM-DD 23:59:59'),
    dateType: '制单时间',
    orderState: '审核',
    orderFid: keywords,
    clientFid,
    regionNums: ownRegions(),
  });

/** Chooses the sale of the returned goods. A press on a row only opens it; its box chooses it. */
function SaleChoice({ navigation, route }: ScreenProps<Params>) {
  const { clientFid, orderFid: chosen, onChange } = route.params;
  const choose = (orderFid: string) => {
    onChange(orderFid);
    closeScreen(navigation, route);
  };
  return (
    <DocumentList<ListedSaleOrder>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入订单号查询' }) }}
      tabs={spans()}
      fetch={(query) => findSales(query, clientFid)}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={({ orderFid, orderTotalMoney, orderAuditTime }) => (
        <View style={styles.row}>
          <View style={styles.sale}>
            <DocumentRow
              number={orderFid}
              onPress={() => navigate('whs/wholesale-out-orders/order', { id: orderFid })}
              facts={[moneyFact(orderTotalMoney, SALE_PRICE), [$t({ defaultMessage: '提交时间：' }), orderAuditTime]]}
            />
          </View>
          <Check
            checked={orderFid === chosen}
            aria-label={$t({ defaultMessage: '选择{orderFid}' }, { orderFid })}
            onChange={(ticked) => ticked && choose(orderFid)}
          />
        </View>
      )}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: whitespace_lg, backgroundColor: '#fff' },
  sale: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-inner/sale-order',
  component: SaleChoice,
  options: { title: $t({ defaultMessage: '选择批发销售单' }) },
});
