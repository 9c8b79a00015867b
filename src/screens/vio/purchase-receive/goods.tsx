import { HeaderSearch } from '#/components/header/HeaderSearch';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { openReceivedGoods } from '#/screens/vio/purchase-receive/openReceivedGoods';
import { ReceiptGoodsRow } from '#/screens/vio/purchase-receive/ReceiptGoodsRow';
import { ReceiptListButton } from '#/screens/vio/purchase-receive/ReceiptListButton';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { PurchasePrice } from '#/trade/purchase/receipt/PurchasePrice';
import { usePurchaseReceipt, useReceiptOrder } from '#/trade/purchase/receipt/receiptDocument';
import { receiptListQuery, scannedReceiptGoods } from '#/trade/purchase/receipt/receiptGoods';
import { getGoodsToReceive, searchGoodsToReceive } from '#/trade/purchase/receipt/receiveService';

export interface Params {
  doc: string | undefined;
  /** Only shows and searches the goods that the supplier usually delivers. */
  isUsual?: boolean;
}

function ReceiptGoods({ navigation, route }: ScreenProps<Params>) {
  const receipt = usePurchaseReceipt();
  const order = useReceiptOrder(receipt);
  const usualQuery = { ...receiptListQuery(order, 'usualGoods'), purchaseUsual: true };

  return (
    <GoodsEntry
      getItems={getGoodsToReceive}
      getItemByScan={(code) => scannedReceiptGoods(receipt.get().order, code)}
      query={receiptListQuery(order)}
      lines={order.details}
      renderItem={(goods) => <ReceiptGoodsRow receipt={receipt} goods={goods} />}
      usual={{
        getItems: (page, limit) => searchGoodsToReceive('', page, limit, usualQuery),
        isOpen: !!route.params?.isUsual,
        onOpen: (isUsual) => navigation.setParams({ isUsual }),
      }}
      onScan={(goods) => openReceivedGoods(receipt, goods)}
      renderPrice={(goods) => <PurchasePrice goods={goods} />}
      hearsFor={['vio/purchase-receive/search', 'vio/purchase-receive/detail']}
    />
  );
}

function GoodsButtons({ route }: ScreenProps<Params>) {
  const { key: doc } = usePurchaseReceipt();
  const isUsual = !!route.params?.isUsual;
  return (
    <>
      <HeaderSearch onPress={() => navigate('vio/purchase-receive/search', { doc, isUsual })} />
      <ReceiptListButton />
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-receive/goods',
  component: ReceiptGoods,
  options: (screen) => ({
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <GoodsButtons {...screen} />,
  }),
});
