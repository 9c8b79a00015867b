import { useEffect } from 'react';
import { GoodsList } from '#/components/goods/GoodsList';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useCategories } from '#/components/hooks/useCategories';
import { useFilter } from '#/components/hooks/useFilter';
import { Page } from '#/components/page/Page';
import { Scanner } from '#/devices/scanner/Scanner';
import { QueriedGoodsRow } from '#/screens/vio/goods-search/QueriedGoodsRow';
import { useOpenGoods } from '#/screens/vio/goods-search/useOpenGoods';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { dispatch, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { goodsSearchSlice } from '#/trade/goods/search/goodsDrafts';
import { getQueriedGoods, type QueriedGoods } from '#/trade/goods/search/goodsQueryService';
import { goodsStates } from '#/trade/goods/search/goodsStates';

const { setState, clear } = goodsSearchSlice.actions;
const noFilter: { itemStates: Option[] } = { itemStates: [] };

/** Finds goods by category or by a scan, and opens the search by words. */
function QueryGoods({ navigation }: ScreenProps) {
  const categories = useCategories();
  const list = useStateOf(goodsSearchSlice, (state) => state.list);
  const { open, scan } = useOpenGoods();
  useEffect(() => {
    dispatch(clear());
  }, []);

  const filter = useFilter({
    defaultValue: noFilter,
    data: [{ key: 'itemStates', type: 'checkbox', label: $t({ defaultMessage: '商品状态' }), group: goodsStates() }],
  });
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
    { title: $t({ defaultMessage: '搜索' }), icon: 'search', onPress: () => navigate('vio/goods-search/search') },
  ]);

  const itemStates = filter.state.itemStates.map(({ value }) => value);
  return (
    <Page>
      <Scanner onSuccess={scan} />
      <GoodsList<QueriedGoods>
        noItemWrapper
        categories={categories}
        extraDeps={itemStates}
        data={list}
        onChange={(records) => dispatch(setState({ list: records }))}
        fetch={({ activeCategory, page, limit }) => getQueriedGoods(activeCategory, page, limit, { itemStates })}
        renderItem={({ item }) => <QueriedGoodsRow goods={item} onPress={open} />}
      />
      {filter.modal}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/goods-search/goods',
  component: QueryGoods,
  options: { title: $t({ defaultMessage: '商品查询' }) },
});
