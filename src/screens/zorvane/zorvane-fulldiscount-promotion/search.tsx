import { Search } from '#/components/list/Search';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useVariantPicks, type VariantPicks } from '#/trade/mall/goods/useVariantPicks';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';

export type Params = VariantPicks;

/** Finds variants by words. The list below hears of each tick. */
function SearchPromotionGoods({ route }: ScreenProps<Params>) {
  const { list } = useVariantPicks(route.params);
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

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/search',
  component: SearchPromotionGoods,
  options: () => ({ title: $t({ defaultMessage: '选择商品' }) }),
});
