import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { layoutQuery } from '#/screens/vio/transfer-out/layoutQuery';
import { TransferGoodsRow } from '#/screens/vio/transfer-out/TransferGoodsRow';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useTransfer } from '#/trade/transfer/out/transferDocument';
import { transferGoods } from '#/trade/transfer/out/transferOutService';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function TransferGoodsSearch() {
  const transfer = useTransfer();
  return (
    <GoodsSearch
      searchItems={transferGoods(transfer.get().order).searchItems}
      query={layoutQuery()}
      renderItem={(goods) => <TransferGoodsRow transfer={transfer} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/transfer-out/search',
  component: TransferGoodsSearch,
  options: { title: $t({ defaultMessage: '搜索商品' }), headerRight: () => <CameraScanner /> },
});
