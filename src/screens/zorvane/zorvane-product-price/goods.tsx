import { ActionFooter } from '#/components/button/ActionFooter';
import { GoodsList } from '#/components/goods/GoodsList';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { changeToTreeData } from '#/trade/mall/goods/productGroups';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProductGroups, getProducts } from '#/trade/mall/goods/zorvaneProductService';
import { useVariantsToPrice } from '#/trade/mall/priceOrder/useVariantsToPrice';

/** The mall's goods by group, for the unfinished price order. */
function GoodsToPrice() {
  const groups = useLoad(async () => changeToTreeData(await getProductGroups()));
  const { count, asks, list } = useVariantsToPrice();
  return (
    <Page>
      <Loaded from={groups}>
        {(categories) => (
          <GoodsList<ZorvaneVariant>
            {...list}
            noItemWrapper
            categories={categories}
            extraDeps={asks}
            fetch={({ activeCategory, page, limit }) =>
              getProducts({ ...asks, group_id: activeCategory, page_number: page, page_size: limit })
            }
          />
        )}
      </Loaded>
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
  options: () => ({
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('zorvane/zorvane-product-price/search')} />,
  }),
});
