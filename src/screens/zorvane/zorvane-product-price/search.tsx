import { Search } from '#/components/list/Search';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';
import { useVariantsToPrice } from '#/trade/mall/priceOrder/useVariantsToPrice';

/** Finds goods for the unfinished price order by words. */
function SearchGoodsToPrice() {
  const { asks, list } = useVariantsToPrice();
  return (
    <Search<ZorvaneVariant>
      {...list}
      autoFocus
      noFetchWhenNoKeywords
      limit={10}
      fetch={({ keywords, page, limit }) =>
        getProducts({ ...asks, name_or_code_or_barcode: keywords, page_number: page, page_size: limit })
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-product-price/search',
  component: SearchGoodsToPrice,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
