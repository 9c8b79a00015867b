import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { ReceiptGoodsRow } from '#/screens/vio/purchase-receive/ReceiptGoodsRow';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { usePurchaseReceipt } from '#/trade/purchase/receipt/receiptDocument';
import { receiptListQuery } from '#/trade/purchase/receipt/receiptGoods';
import { searchGoodsToReceive } from '#/trade/purchase/receipt/receiveService';

export interface Params {
  doc: string | undefined;
  isUsual?: boolean;
}

function ReceiptGoodsSearch({ route }: ScreenProps<Params>) {
  const receipt = usePurchaseReceipt();
  const isUsual = !!route.params?.isUsual;
  return (
    <GoodsSearch
      searchItems={searchGoodsToReceive}
      query={{
        ...receiptListQuery(receipt.get().order, isUsual ? 'usualSearch' : 'goods'),
        purchaseUsual: isUsual,
        queryGradeItem: isSupermarket(),
      }}
      limit={isSupermarket() ? 50 : 20}
      renderItem={(goods) => <ReceiptGoodsRow receipt={receipt} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/purchase-receive/search',
  component: ReceiptGoodsSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
