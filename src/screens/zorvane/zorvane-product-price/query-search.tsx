import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { MallGoodsSearch } from '#/trade/mall/goods/MallGoodsSearch';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';
import { useQueryGoods } from '#/trade/mall/priceOrder/queryGoods';

/** Finds goods for the filter of price orders by words. */
function SearchQueryGoods() {
  const { list } = useQueryGoods();
  return <MallGoodsSearch {...list} find={(question) => getProducts({ ...question, enable: true })} />;
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-product-price/query-search',
  component: SearchQueryGoods,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
