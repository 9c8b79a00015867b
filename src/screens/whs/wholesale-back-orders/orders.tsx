import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { moneyOfAll } from '#/documents/list/moneyOfAll';
import { moneyFact } from '#/documents/moneyFact';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { clientFacts } from '#/trade/wholesale/clientDocument';
import {
  type WholesaleFilter,
  type WholesaleListParams,
  wholesaleFilter,
  wholesaleFilterFields,
  wholesaleQuery,
} from '#/trade/wholesale/documentFilter';
import { returnState, WHOLESALE_RETURN_PRICE } from '#/trade/wholesale/return/returnDocument';
import { wholesaleReturnOpening } from '#/trade/wholesale/return/returnKind';
import { getWholesaleReturns } from '#/trade/wholesale/return/wholesaleBackService';
import type { ListedReturn } from '#/trade/wholesale/return/wholesaleReturn';
import { wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';

export type Params = WholesaleListParams;

function ReturnOrders({ navigation, route }: ScreenProps<Params>) {
  const open = useOpenDocument({
    opening: wholesaleReturnOpening,
    show: ({ key }) => navigate('whs/wholesale-back-orders/order', { id: key! }),
  });
  return (
    <DocumentList<ListedReturn, WholesaleFilter>
      navigation={navigation}
      limit={50}
      search={{ placeholder: $t({ defaultMessage: '输入退货单号查询' }) }}
      filter={{
        // "重置" restores the filter that the list was opened with.
        defaultValue: wholesaleFilter(route.params),
        data: wholesaleFilterFields(),
      }}
      bar={<UnfinishedCard slice={wholesaleBackSlice} goOn={() => navigate('whs/wholesale-back/goods', THE_DRAFT)} />}
      fetch={(query) => getWholesaleReturns(getSession().user.branchNum, wholesaleQuery(query))}
      totals={[moneyOfAll($t({ defaultMessage: '订单金额：' }), ({ allMoney }) => allMoney, WHOLESALE_RETURN_PRICE)]}
      keyExtractor={({ wholesaleReturnFid }) => wholesaleReturnFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.wholesaleReturnFid}
          state={returnState(order)}
          onPress={() => open(order)}
          facts={[
            ...clientFacts(order),
            moneyFact(order.wholesaleReturnTotalMoney, WHOLESALE_RETURN_PRICE, $t({ defaultMessage: '单据金额：' })),
          ]}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-back-orders/orders',
  component: ReturnOrders,
  options: { title: $t({ defaultMessage: '批发退货单' }) },
});
