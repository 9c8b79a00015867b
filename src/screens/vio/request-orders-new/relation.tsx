import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import { orNone } from '#/components/text/orNone';
import { InfoCard } from '#/documents/InfoCard';
import { OrderInfo } from '#/screens/vio/request-orders-new/OrderInfo';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import type { ResultingOrders } from '#/trade/requisition/requestCalendarService';

export interface Params {
  order: Cart;
  associatedOrder?: ResultingOrders;
}

/** Shows the documents that were made from a requisition. */
function Relation({ route }: ScreenProps<Params>) {
  const { order, associatedOrder } = route.params;
  return (
    <Page>
      <ScrollView>
        <OrderInfo order={order} />
        {associatedOrder?.out_orders?.map(({ orderFid, money }) => (
          <InfoCard
            key={orderFid}
            title={$t({ defaultMessage: '调拨收货' })}
            facts={[[orderFid, $t({ defaultMessage: '金额 ¥{money}' }, { money: orNone(money) })]]}
          />
        ))}
        {associatedOrder?.inner_orders?.map(({ orderFid }) => (
          <InfoCard
            key={orderFid}
            title={$t({ defaultMessage: '退货申请（调拨出库）' })}
            facts={[[$t({ defaultMessage: '单号' }), orderFid]]}
          />
        ))}
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-orders-new/relation',
  component: Relation,
  options: { title: $t({ defaultMessage: '关联单据' }) },
});
