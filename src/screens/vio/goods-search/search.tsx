import { Search } from '#/components/list/Search';
import { CameraScanner } from '#/components/media/CameraScanner';
import { Scanner } from '#/devices/scanner/Scanner';
import { QueriedGoodsRow } from '#/screens/vio/goods-search/QueriedGoodsRow';
import { useOpenGoods } from '#/screens/vio/goods-search/useOpenGoods';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { dispatch, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { goodsSearchSlice } from '#/trade/goods/search/goodsDrafts';
import { type QueriedGoods, searchQueriedGoods } from '#/trade/goods/search/goodsQueryService';

/** Finds goods by words. A second visit shows the last results. */
function SearchGoods() {
  const found = useStateOf(goodsSearchSlice, ({ search }) => search);
  const { open, scan } = useOpenGoods();
  return (
    <>
      <Scanner onSuccess={scan} />
      <Search<QueriedGoods>
        autoFocus
        noFetchWhenNoKeywords
        limit={10}
        delay={300}
        data={found}
        onChange={(search) => dispatch(goodsSearchSlice.actions.setState({ search }))}
        fetch={({ keywords, page, limit }) => searchQueriedGoods(keywords, page, limit, { findGradeItem: true })}
        keyExtractor={({ itemNum }) => String(itemNum)}
        renderItem={({ item }) => <QueriedGoodsRow goods={item} onPress={open} />}
      />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/goods-search/search',
  component: SearchGoods,
  options: { title: $t({ defaultMessage: '商品搜索' }), headerRight: () => <CameraScanner /> },
});
