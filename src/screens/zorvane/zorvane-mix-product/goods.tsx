import { useRef } from 'react';
import { Button } from '#/components/button/Button';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { Page } from '#/components/page/Page';
import { type Step, useSteps } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { GroupShelves } from '#/trade/mall/goods/GroupShelves';
import { ProductCard } from '#/trade/mall/goods/ProductCard';
import {
  ADD_MIXED_GOODS,
  DELETE_MIXED_GOODS,
  mixProductDelete,
  mixProductPage,
} from '#/trade/mall/goods/zorvaneMixProductService';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';

const removal = (renew: () => void): Step<MallProductRow> => ({
  text: $t({ defaultMessage: '删除' }),
  isOffered: () => may(DELETE_MIXED_GOODS),
  checks: [() => confirm($t({ defaultMessage: '确认删除该混合商品？' }))],
  act: ({ id }) => mixProductDelete({ product_id: id }),
  after() {
    Toast.success($t({ defaultMessage: '删除成功' }));
    renew();
  },
});

/** Shows mixed goods by group. */
function MixedProducts() {
  const list = useRef<ListViewRef<MallProductRow>>(null);
  const renew = () => void list.current?.renew();
  const take = useSteps(renew);
  const remove = removal(renew);
  const edit = (item: { id?: number }) => navigate('zorvane/zorvane-mix-product/detail', { item });
  return (
    <Page>
      <GroupShelves
        listRef={list}
        fetch={mixProductPage}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item: goods }) => (
          <ProductCard goods={goods} onPress={() => edit(goods)}>
            {remove.isOffered(goods) && (
              <Button size="xs" type="error" onPress={() => void take(remove, goods)}>
                {remove.text}
              </Button>
            )}
          </ProductCard>
        )}
      />
      {may(ADD_MIXED_GOODS) && (
        <ConfirmFooter onPress={() => edit({})}>{$t({ defaultMessage: '添加商品' })}</ConfirmFooter>
      )}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-mix-product/goods',
  component: MixedProducts,
  options: {
    title: $t({ defaultMessage: '混合商品' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('zorvane/zorvane-mix-product/search')} />,
  },
});
