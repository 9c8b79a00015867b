import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { ReturnGoodsRow } from '#/screens/vio/return-order/ReturnGoodsRow';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { isSupermarket } from '#/services/session/productLine';
import { $t } from '#/services/text/intl';
import { usePurchaseReturn } from '#/trade/purchase/return/returnDocument';
import { searchGoodsToReturn } from '#/trade/purchase/return/returnService';
import { supplierScope } from '#/trade/purchase/supplierRange';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function ReturnGoodsSearch() {
  const document = usePurchaseReturn();
  return (
    <GoodsSearch
      searchItems={searchGoodsToReturn}
      query={{ ...supplierScope(document.get().order), queryGradeItem: isSupermarket() }}
      limit={isSupermarket() ? 50 : 20}
      renderItem={(goods) => <ReturnGoodsRow document={document} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/return-order/search',
  component: ReturnGoodsSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
