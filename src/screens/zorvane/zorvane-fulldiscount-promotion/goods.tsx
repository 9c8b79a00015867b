import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { GoodsList } from '#/components/goods/GoodsList';
import { HeaderOrder } from '#/components/header/HeaderOrder';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { useLivePicks } from '#/components/picker/useLivePicks';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { changeToTreeData } from '#/trade/mall/goods/productGroups';
import {
  handleSelectGood,
  isDisabled,
  isSameVariant,
  type PickedGoods,
  type PickLimits,
} from '#/trade/mall/goods/promotionGoods';
import { VariantRow } from '#/trade/mall/goods/VariantRow';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProductGroups, getProducts } from '#/trade/mall/goods/zorvaneProductService';

export interface Params extends PickLimits {
  value: readonly PickedGoods[];
  /** Gets the whole list as the screen opens, and after each change. */
  onChange: (lines: PickedGoods[]) => void;
}

/** Ticks variants of the mall's goods, group by group. */
function PromotionGoods({ navigation, route }: ScreenProps<Params>) {
  const { value, onChange, ...limits } = route.params;
  const groups = useLoad(async () => changeToTreeData(await getProductGroups()));
  const { lines, setLines, toggle } = useLivePicks({ value, onChange, isSame: isSameVariant });
  const search = () =>
    navigate('zorvane/zorvane-fulldiscount-promotion/search', { ...limits, value: lines, onChange: setLines });
  useLayoutEffect(() =>
    navigation.setOptions({
      headerRight: () => (
        <View style={styles.header}>
          <HeaderSearch onPress={search} />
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
            categories={categories}
            noItemWrapper
            renews={false}
            extraData={lines}
            keyExtractor={({ id }) => String(id)}
            fetch={({ activeCategory, page, limit }) =>
              getProducts({ group_id: activeCategory, page_number: page, page_size: limit, enable: true })
            }
            renderItem={({ item }) => (
              <VariantRow
                goods={item}
                checked={lines.some(({ variant_id }) => variant_id === item.id)}
                changeChecked={() => toggle(handleSelectGood(item))}
                disable={isDisabled(item, limits)}
              />
            )}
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
