import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { openReturnGoods } from '#/screens/vio/return-order/openReturn';
import { ReturnGoodsRow } from '#/screens/vio/return-order/ReturnGoodsRow';
import { ReturnListButton } from '#/screens/vio/return-order/ReturnListButton';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { usePurchaseReturn, usePurchaseReturnOrder } from '#/trade/purchase/return/returnDocument';
import { scannedToReturn } from '#/trade/purchase/return/returnGoods';
import { getGoodsToReturn } from '#/trade/purchase/return/returnService';
import { supplierScope } from '#/trade/purchase/supplierRange';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function ReturnGoods() {
  const document = usePurchaseReturn();
  const order = usePurchaseReturnOrder(document);
  return (
    <GoodsEntry
      getItems={getGoodsToReturn}
      getItemByScan={(code) => scannedToReturn(document.get().order, code)}
      query={supplierScope(order)}
      lines={order.details}
      renderItem={(goods) => <ReturnGoodsRow document={document} goods={goods} />}
      onScan={(goods) => openReturnGoods(document, goods)}
      hearsFor={['vio/return-order/search', 'vio/return-order/edit']}
    />
  );
}

function GoodsButtons() {
  const { key: doc } = usePurchaseReturn();
  return (
    <>
      <HeaderSearch onPress={() => navigate('vio/return-order/search', { doc })} />
      <ReturnListButton />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/return-order/goods',
  component: ReturnGoods,
  options: { title: $t({ defaultMessage: '选择商品' }), headerRight: () => <GoodsButtons /> },
});
