import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { ReturnGoodsCard } from '#/screens/whs/wholesale-back/ReturnGoodsCard';
import { wholesaleReturnScope } from '#/screens/whs/wholesale-back/returnGoods';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useWholesaleReturn } from '#/trade/wholesale/return/returnDocument';
import { searchWholesaleReturnGoods } from '#/trade/wholesale/return/wholesaleBackService';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function ReturnGoodsSearch() {
  const document = useWholesaleReturn();
  return (
    <GoodsSearch
      searchItems={searchWholesaleReturnGoods}
      query={wholesaleReturnScope(document.get().order)}
      renderItem={(goods) => <ReturnGoodsCard document={document} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-back/search',
  component: ReturnGoodsSearch,
  options: { title: $t({ defaultMessage: '商品查询' }), headerRight: () => <CameraScanner /> },
});
