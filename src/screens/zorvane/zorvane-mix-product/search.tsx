import { Search } from '#/components/list/Search';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ShelvableCard } from '#/trade/mall/goods/ShelvableCard';
import { mixProductPage } from '#/trade/mall/goods/zorvaneMixProductService';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';

/** Finds mixed goods by name. */
const SearchMixedProducts = () => (
  <Search<MallProductRow>
    autoFocus
    noFetchWhenNoKeywords
    limit={10}
    fetch={({ keywords, page, limit }) => mixProductPage({ name: keywords, page_number: page, page_size: limit })}
    keyExtractor={({ id }) => String(id)}
    renderItem={({ item }) => (
      <ShelvableCard goods={item} onPress={() => navigate('zorvane/zorvane-mix-product/detail', { item })} />
    )}
  />
);

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-mix-product/search',
  component: SearchMixedProducts,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
