import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { Search } from '#/components/list/Search';
import { SearchBarScan } from '#/components/list/SearchBarScan';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Scanner } from '#/devices/scanner/Scanner';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { LibraryCard } from '#/trade/mall/goods/LibraryCard';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';
import { getCatalogueMode, newProductsPage } from '#/trade/mall/goods/zorvaneProductService';

/** Finds goods of the library by words or by a scan. */
function SearchLibrary() {
  const { data: mode } = useLoad(getCatalogueMode, [], { onError: tellFailure });
  const [{ code, count }, setScan] = useState({ code: '', count: 0 });
  return (
    <>
      <Scanner onSuccess={(read) => setScan({ code: read, count: count + 1 })} />
      <Search<MallProductRow>
        // A scanned code replaces the typed text, also if it is the same again.
        key={count}
        defaultValue={code}
        autoFocus={!code}
        noFetchWhenNoKeywords
        placeholder={$t({ defaultMessage: '请输入商品名称、商品编码、商品条码、商品代码' })}
        right={<SearchBarScan />}
        fetch={({ keywords, page, limit }) =>
          newProductsPage({
            name_or_code_or_barcode: keywords,
            page_number: page,
            page_size: limit,
            enable: true,
            delete_flag: false,
            query_sold_amount: false,
          })
        }
        keyExtractor={({ id }) => String(id)}
        extraData={mode}
        renderItem={({ item }) => <LibraryCard goods={item} mode={mode} />}
      />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-goods-manage2/search',
  component: SearchLibrary,
  options: { title: $t({ defaultMessage: '搜索商品' }) },
});
