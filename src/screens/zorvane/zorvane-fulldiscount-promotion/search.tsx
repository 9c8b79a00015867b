import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { MallGoodsSearch } from '#/trade/mall/goods/MallGoodsSearch';
import { useVariantPicks, type VariantPicks } from '#/trade/mall/goods/useVariantPicks';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';

export type Params = VariantPicks;

/** Finds variants by words. Each tick also applies to the list below. */
function SearchPromotionGoods({ route }: ScreenProps<Params>) {
  const { list } = useVariantPicks(route.params);
  return <MallGoodsSearch {...list} find={(question) => getProducts({ ...question, enable: true })} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/search',
  component: SearchPromotionGoods,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
