import type { FilterField } from '#/components/filter/filterField';
import { Money } from '#/components/money/Money';
import { Text } from '#/components/text/Text';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { moneyOfAll } from '#/documents/list/moneyOfAll';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { moneyText } from '#/services/numbers/moneyText';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE, bookingState } from '#/trade/wholesale/booking/booking';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { bookingOpening } from '#/trade/wholesale/booking/wholesaleKinds';
import { clientFacts } from '#/trade/wholesale/clientDocument';
import {
  voidedState,
  type WholesaleFilter,
  type WholesaleListParams,
  wholesaleFilter,
  wholesaleFilterFields,
  wholesaleQuery,
} from '#/trade/wholesale/documentFilter';
import type { ListedWholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrders } from '#/trade/wholesale/wholesaleService';

interface Filter extends WholesaleFilter {
  /** 0 all, 1 unpaid, 2 paid. */
  enablePayConfirm: number;
}

export type Params = WholesaleListParams;

const filterOf = (params?: WholesaleListParams): Filter => ({ ...wholesaleFilter(params), enablePayConfirm: 0 });

function fields(): FilterField<Filter>[] {
  const usualFields = wholesaleFilterFields<Filter>(voidedState());
  const payment: FilterField<Filter> = {
    key: 'enablePayConfirm',
    type: 'radio',
    label: $t({ defaultMessage: '付款状态' }),
    group: [
      { value: 0, label: $t({ defaultMessage: '全部' }) },
      { value: 1, label: $t({ defaultMessage: '未付款' }) },
      { value: 2, label: $t({ defaultMessage: '已付款' }) },
    ],
  };
  // The filter for goods stays the last one.
  return [...usualFields.slice(0, -1), payment, ...usualFields.slice(-1)];
}

const findOrders = (query: DocumentQuery<Filter>): Promise<ListedWholesaleOrder[]> => {
  const { enablePayConfirm } = query.filter;
  return getWholesaleOrders({
    ...wholesaleQuery(query),
    bookOrderState: '',
    enablePayConfirm: enablePayConfirm ? enablePayConfirm === 2 : undefined,
  });
};

function OrderRow({ order, onPress }: { order: ListedWholesaleOrder; onPress: () => void }) {
  const { wholesaleBookPostFee: freight = 0 } = order;
  const money = sum([order.orderTotalMoney, freight]);
  return (
    <DocumentRow
      number={order.orderFid}
      tags={[
        order.existOrderMemo && { type: 'warning', text: $t({ defaultMessage: '注' }) },
        order.wholesaleBookEnablePayConfirm && { type: 'primary', text: $t({ defaultMessage: '已结算' }) },
      ]}
      state={bookingState(order)}
      onPress={onPress}
      facts={[
        ...clientFacts(order),
        [
          $t({ defaultMessage: '金额：' }),
          <Text key="money" size="h4" color="grey">
            <Money size="sm" price={money} authority={BOOKING_PRICE} />
            {!!freight && $t({ defaultMessage: '（运费 ¥{freight}）' }, { freight: moneyText(freight) })}
          </Text>,
        ],
      ]}
    />
  );
}

function WholesaleOrders({ navigation, route }: ScreenProps<Params>) {
  const open = useOpenDocument({
    opening: bookingOpening,
    show: ({ key }) => navigate('whs/wholesale-orders/order', { id: key! }),
  });
  return (
    <DocumentList<ListedWholesaleOrder, Filter>
      navigation={navigation}
      limit={50}
      search={{ placeholder: $t({ defaultMessage: '输入批发订单号查询' }) }}
      filter={{ defaultValue: filterOf(), initialValue: filterOf(route.params), data: fields() }}
      bar={<UnfinishedCard slice={bookingSlice} goOn={() => navigate('whs/wholesale/goods')} />}
      fetch={findOrders}
      totals={[
        moneyOfAll(
          $t({ defaultMessage: '订单金额：' }),
          ({ wholesaleBookAllMoney }) => wholesaleBookAllMoney,
          BOOKING_PRICE,
        ),
      ]}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <OrderRow order={order} onPress={() => open(order)} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-orders/orders',
  component: WholesaleOrders,
  options: { title: $t({ defaultMessage: '批发订单' }) },
});
