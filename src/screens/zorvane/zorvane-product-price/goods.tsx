import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { Page } from '#/components/page/Page';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { GroupShelves } from '#/trade/mall/goods/GroupShelves';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';
import { useVariantsToPrice } from '#/trade/mall/priceOrder/useVariantsToPrice';

/** Shows the mall's goods by group, to add them to the unfinished price order. */
function GoodsToPrice() {
  const { count, asks, list } = useVariantsToPrice();
  return (
    <Page>
      <GroupShelves<ZorvaneVariant> {...list} extraDeps={asks} fetch={(query) => getProducts({ ...asks, ...query })} />
      <ActionFooter
        left={$t({ defaultMessage: '品项：{count}' }, { count })}
        actions={[
          {
            text: $t({ defaultMessage: '清单' }),
            type: 'primary',
            onPress: () => navigate('zorvane/zorvane-product-price/detail'),
          },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-product-price/goods',
  component: GoodsToPrice,
  options: {
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('zorvane/zorvane-product-price/search')} />,
  },
});
