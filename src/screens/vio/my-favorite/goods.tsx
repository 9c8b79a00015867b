import { ActionFooter } from '#/components/button/ActionFooter';
import { GoodsList } from '#/components/goods/GoodsList';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { useCategories } from '#/components/hooks/useCategories';
import { Page } from '#/components/page/Page';
import { GoodsTick } from '#/screens/vio/my-favorite/GoodsTick';
import { TemplateGoodsCount } from '#/screens/vio/my-favorite/TemplateGoodsCount';
import { useOwnRange } from '#/screens/vio/my-favorite/useOwnRange';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getFavoriteGoods } from '#/trade/goods/search/myFavoriteService';

/** Chooses goods for the template by category. */
function GoodsToFollow() {
  const categories = useCategories();
  const ownRange = useOwnRange();
  return (
    <Page>
      <GoodsList<GoodsRecord>
        noItemWrapper
        categories={categories}
        fetch={async ({ activeCategory, page, limit }) =>
          getFavoriteGoods(activeCategory, page, limit, await ownRange())
        }
        renderItem={({ item }) => <GoodsTick goods={item} />}
      />
      <ActionFooter
        left={<TemplateGoodsCount />}
        actions={[
          { text: $t({ defaultMessage: '清单' }), type: 'primary', onPress: () => navigate('vio/my-favorite/detail') },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/my-favorite/goods',
  component: GoodsToFollow,
  options: {
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('vio/my-favorite/search')} />,
  },
});
