import { useEffect, useEffectEvent } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { Page } from '#/components/page/Page';
import type { MallOption } from '#/services/mall/mall';
import { closeScreen } from '#/services/navigation/closeScreen';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { GroupShelves } from '#/trade/mall/goods/GroupShelves';
import type { ZorvaneVariant } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { useQueryGoods } from '#/trade/mall/priceOrder/queryGoods';

export interface Params {
  value: readonly MallOption[];
  onChange: (chosen: MallOption[]) => void;
}

/** Chooses the goods that filter the list of price orders. */
function QueryGoods({ navigation, route }: ScreenProps<Params>) {
  const { value, onChange } = route.params;
  const { chosen, list } = useQueryGoods();
  const begin = useEffectEvent(() => dispatch(zorvaneProductPriceSlice.actions.setQuerys([...value])));
  useEffect(() => void begin(), []);
  const confirm = () => {
    closeScreen(navigation, route);
    onChange(chosen);
  };
  return (
    <Page>
      <GroupShelves<ZorvaneVariant> {...list} fetch={(query) => getProducts({ ...query, enable: true })} />
      <ActionFooter
        left={$t({ defaultMessage: '品项：{count}' }, { count: chosen.length })}
        actions={[{ text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: confirm }]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-product-price/query-goods',
  component: QueryGoods,
  options: {
    title: $t({ defaultMessage: '选择商品' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('zorvane/zorvane-product-price/query-search')} />,
  },
});
