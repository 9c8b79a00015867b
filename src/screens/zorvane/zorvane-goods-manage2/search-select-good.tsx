import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { MallGoodsSearch } from '#/trade/mall/goods/MallGoodsSearch';
import { type CandidatePicks, useCandidatePicks } from '#/trade/mall/goods/useCandidatePicks';
import { newProductsPage } from '#/trade/mall/goods/zorvaneProductService';

export type Params = CandidatePicks;

/** Finds goods of the back office for the library by words. Each tick also applies to the list below. */
function SearchCandidates({ route }: ScreenProps<Params>) {
  const { list } = useCandidatePicks(route.params);
  return (
    <MallGoodsSearch
      {...list}
      find={(question) => newProductsPage({ ...question, enable: true, delete_flag: true, query_sold_amount: false })}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-goods-manage2/search-select-good',
  component: SearchCandidates,
  options: { title: $t({ defaultMessage: '添加商品' }) },
});
