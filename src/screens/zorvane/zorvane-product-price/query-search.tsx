import { Search } from '#/components/list/Search';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';
import { useQueryGoods } from '#/trade/mall/priceOrder/queryGoods';

/** Finds goods for the filter of price orders by words. */
function SearchQueryGoods() {
  const { list } = useQueryGoods();
  return (
    <Search<ZorvaneVariant>
      {...list}
      autoFocus
      noFetchWhenNoKeywords
      limit={10}
      placeholder={$t({ defaultMessage: '请输入商品名称|商品条码|商品代码' })}
      fetch={({ keywords, page, limit }) =>
        getProducts({ name_or_code_or_barcode: keywords, page_number: page, page_size: limit, enable: true })
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-product-price/query-search',
  component: SearchQueryGoods,
  options: () => ({ title: $t({ defaultMessage: '选择商品' }) }),
});
