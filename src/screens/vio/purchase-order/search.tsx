import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { PurchaseGoodsRow } from '#/screens/vio/purchase-order/PurchaseGoodsRow';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { orderListQuery } from '#/trade/purchase/order/orderedGoods';
import { usePurchase } from '#/trade/purchase/order/purchaseDocument';
import { searchGoodsToPurchase } from '#/trade/purchase/order/purchaseService';

export interface Params {
  doc: string | undefined;
  isUsual?: boolean;
}

function PurchaseGoodsSearch({ route }: ScreenProps<Params>) {
  const purchase = usePurchase();
  return (
    <GoodsSearch
      searchItems={searchGoodsToPurchase}
      query={{ ...orderListQuery(purchase.get().order, route.params?.isUsual), queryGradeItem: isSupermarket() }}
      limit={isSupermarket() ? 50 : 20}
      renderItem={(goods) => <PurchaseGoodsRow purchase={purchase} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-order/search',
  component: PurchaseGoodsSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
