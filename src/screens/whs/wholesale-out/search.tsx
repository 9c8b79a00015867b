import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { SaleGoodsCard } from '#/screens/whs/wholesale-out/SaleGoodsCard';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { searchItems } from '#/trade/wholesale/wholesaleService';
import { useSale } from '#/trade/wholesaleOut/sale';
import { saleScope } from '#/trade/wholesaleOut/saleGoods';

function SaleGoodsSearch() {
  const sale = useSale();
  return (
    <GoodsSearch
      searchItems={searchItems}
      query={saleScope(sale.get().order)}
      renderItem={(goods) => <SaleGoodsCard sale={sale} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out/search',
  component: SaleGoodsSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
