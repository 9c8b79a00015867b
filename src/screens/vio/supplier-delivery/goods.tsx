import { HeaderOrder } from '#/components/header/HeaderOrder';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { DeliveryGoodsRow, openDeliveryGoods } from '#/screens/vio/supplier-delivery/DeliveryGoodsRow';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  getGoodsToPurchase,
  getScannedGoodsToPurchase,
  searchGoodsToPurchase,
} from '#/trade/purchase/order/purchaseService';
import { useDelivery, useDeliveryOrder } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { deliveryListQuery, deliveryScope } from '#/trade/purchase/supplierDelivery/deliveryGoods';

export interface Params {
  doc: string | undefined;
  /** Only shows the goods that the supplier usually delivers. */
  isUsual?: boolean;
}

/** Shows the goods of the supplier. If goods are bound to their suppliers, no others are offered. */
function DeliveryGoods({ navigation, route }: ScreenProps<Params>) {
  const delivery = useDelivery();
  const order = useDeliveryOrder(delivery);
  const isBound = useSession(({ setting }) => setting.enablePurchaseHasRelate);
  const query = deliveryListQuery(order, 'list');
  return (
    <GoodsEntry
      takesFirst
      getItems={getGoodsToPurchase}
      getItemByScan={(code) => getScannedGoodsToPurchase(code, deliveryScope(order, 'found'))}
      query={query}
      lines={order.details}
      renderItem={(goods) => <DeliveryGoodsRow delivery={delivery} goods={goods} />}
      usual={{
        getItems: (page, limit) => searchGoodsToPurchase('', page, limit, query),
        isOpen: isBound || !!route.params?.isUsual,
        onOpen: isBound ? undefined : (isUsual) => navigation.setParams({ isUsual }),
      }}
      onScan={(goods) => openDeliveryGoods(delivery, goods)}
      hearsFor={['vio/supplier-delivery/search']}
    />
  );
}

function GoodsButtons() {
  const delivery = useDelivery();
  const { key: doc } = delivery;
  const { details } = useDeliveryOrder(delivery);
  return (
    <>
      <HeaderSearch onPress={() => navigate('vio/supplier-delivery/search', { doc })} />
      <HeaderOrder amount={details.length} onPress={() => navigate('vio/supplier-delivery/order', { doc })} />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-delivery/goods',
  component: DeliveryGoods,
  options: { title: $t({ defaultMessage: '选择商品' }), headerRight: () => <GoodsButtons /> },
});
