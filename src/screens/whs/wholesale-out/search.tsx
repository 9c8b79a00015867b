import { CameraScanner } from '#/components/media/CameraScanner';
import { GoodsSearch } from '#/documents/GoodsSearch';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { SaleGoodsCard } from '#/trade/wholesale/sale/SaleGoodsCard';
import { useSale } from '#/trade/wholesale/sale/sale';
import { saleFilter, saleScope } from '#/trade/wholesale/sale/saleGoods';
import { searchWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';

export type { DocumentParams as Params } from '#/services/navigation/routes';

function SaleGoodsSearch() {
  const sale = useSale();
  return (
    <GoodsSearch
      searchItems={searchWholesaleGoods}
      query={saleScope(sale.get().order, saleFilter(getSession()))}
      renderItem={(goods) => <SaleGoodsCard sale={sale} goods={goods} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out/search',
  component: SaleGoodsSearch,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
