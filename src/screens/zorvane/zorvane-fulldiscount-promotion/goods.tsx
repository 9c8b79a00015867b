import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { Page } from '#/components/page/Page';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { GroupShelves } from '#/trade/mall/goods/GroupShelves';
import { useVariantPicks, type VariantPicks } from '#/trade/mall/goods/useVariantPicks';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';

export type Params = VariantPicks;

/** Chooses variants of the mall's goods by group. */
function PromotionGoods({ navigation, route }: ScreenProps<Params>) {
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
      <GroupShelves<ZorvaneVariant> {...list} fetch={(query) => getProducts({ ...query, enable: true })} />
    </Page>
  );
}

const styles = StyleSheet.create({ header: { flexDirection: 'row' } });

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-fulldiscount-promotion/goods',
  component: PromotionGoods,
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
