import { Search } from '#/components/list/Search';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type CandidatePicks, useCandidatePicks } from '#/trade/mall/goods/useCandidatePicks';
import type { ProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { newProductsPage } from '#/trade/mall/goods/zorvaneProductService';

export type Params = CandidatePicks;

/** Finds goods of the back office for the library by words. The list below hears of each tick. */
function SearchCandidates({ route }: ScreenProps<Params>) {
  const { list } = useCandidatePicks(route.params);
  return (
    <Search<ProductRow>
      {...list}
      autoFocus
      noFetchWhenNoKeywords
      limit={10}
      placeholder={$t({ defaultMessage: '请输入商品名称|商品条码|商品代码' })}
      fetch={({ keywords, page, limit }) =>
        newProductsPage({
          ...{ name_or_code_or_barcode: keywords, page_number: page, page_size: limit },
          ...{ enable: true, delete_flag: true, query_sold_amount: false },
        })
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-goods-manage2/search-select-good',
  component: SearchCandidates,
  options: () => ({ title: $t({ defaultMessage: '添加商品' }) }),
});
