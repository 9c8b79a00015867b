import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { GoodsList } from '#/components/goods/GoodsList';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { changeToTreeData } from '#/trade/mall/goods/productGroups';
import { useVariantPicks, type VariantPicks } from '#/trade/mall/goods/useVariantPicks';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProductGroups, getProducts } from '#/trade/mall/goods/zorvaneProductService';

export type Params = VariantPicks;

/** Ticks variants of the mall's goods, group by group. */
function PromotionGoods({ navigation, route }: ScreenProps<Params>) {
  const groups = useLoad(async () => changeToTreeData(await getProductGroups()));
  const { lines, list, handOn } = useVariantPicks(route.params);
  useLayoutEffect(() =>
    navigation.setOptions({
      headerRight: () => (
        <View style={styles.header}>
          <HeaderSearch onPress={() => navigate('zorvane/zorvane-fulldiscount-promotion/search', handOn())} />
          <HeaderOrder amount={lines.length} onPress={() => closeScreen(navigation, route)} />
        </View>
      ),
    }),
  );

  return (
    <Page>
      <Loaded from={groups} empty={<NoData text={$t({ defaultMessage: '没有商品分组，请搜索商品' })} />}>
        {(categories) => (
          <GoodsList<ZorvaneVariant>
            {...list}
            categories={categories}
            noItemWrapper
            fetch={({ activeCategory, page, limit }) =>
              getProducts({ group_id: activeCategory, page_number: page, page_size: limit, enable: true })
            }
          />
        )}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({ header: { flexDirection: 'row' } });

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/goods',
  component: PromotionGoods,
  options: () => ({ title: $t({ defaultMessage: '选择商品' }) }),
});
