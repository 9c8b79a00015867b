import { HeaderOrder } from '#/components/header/HeaderOrder';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { openOrderedGoods } from '#/screens/vio/purchase-order/openOrderedGoods';
import { PurchaseGoodsRow } from '#/screens/vio/purchase-order/PurchaseGoodsRow';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { orderListQuery, orderScope } from '#/trade/purchase/order/orderedGoods';
import { usePurchase, usePurchaseOrder } from '#/trade/purchase/order/purchaseDocument';
import {
  getGoodsToPurchase,
  getScannedGoodsToPurchase,
  searchGoodsToPurchase,
} from '#/trade/purchase/order/purchaseService';

export interface Params {
  doc: string | undefined;
  /** Only shows and searches the goods that the supplier usually delivers. */
  isUsual?: boolean;
}

/** Shows the goods of the order's supplier. */
function PurchaseGoodsScreen({ navigation, route }: ScreenProps<Params>) {
  const purchase = usePurchase();
  const order = usePurchaseOrder(purchase);
  return (
    <GoodsEntry
      takesFirst
      getItems={getGoodsToPurchase}
      getItemByScan={(code) => getScannedGoodsToPurchase(code, orderScope(order))}
      query={orderListQuery(order)}
      lines={order.details}
      renderItem={(goods) => <PurchaseGoodsRow purchase={purchase} goods={goods} />}
      usual={{
        getItems: (page, limit) => searchGoodsToPurchase('', page, limit, orderListQuery(order, true)),
        isOpen: !!route.params?.isUsual,
        onOpen: (isUsual) => navigation.setParams({ isUsual }),
      }}
      onScan={(goods) => openOrderedGoods(purchase, goods)}
      hearsFor={['vio/purchase-order/search']}
    />
  );
}

function GoodsButtons({ route }: ScreenProps<Params>) {
  const purchase = usePurchase();
  const { key: doc } = purchase;
  const { details } = usePurchaseOrder(purchase);
  return (
    <>
      <HeaderSearch onPress={() => navigate('vio/purchase-order/search', { doc, isUsual: !!route.params?.isUsual })} />
      <HeaderOrder amount={details.length} onPress={() => navigate('vio/purchase-order/order', { id: doc })} />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-order/goods',
  component: PurchaseGoodsScreen,
  options: (screen) => ({
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <GoodsButtons {...screen} />,
  }),
});
