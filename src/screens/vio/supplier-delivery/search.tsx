import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { DeliveryGoodsRow } from '#/screens/vio/supplier-delivery/DeliveryGoodsRow';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { searchGoodsToPurchase } from '#/trade/purchase/order/purchaseService';
import { useDelivery } from '#/trade/purchase/supplierDelivery/deliveryDocument';
import { deliveryListQuery } from '#/trade/purchase/supplierDelivery/deliveryGoods';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function DeliveryGoodsSearch() {
  const delivery = useDelivery();
  return (
    <GoodsSearch
      limit={10}
      searchItems={searchGoodsToPurchase}
      query={deliveryListQuery(delivery.get().order, 'found')}
      renderItem={(goods) => <DeliveryGoodsRow delivery={delivery} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-delivery/search',
  component: DeliveryGoodsSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
