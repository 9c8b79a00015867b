import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { HeaderSearch } from '#/components/header/HeaderSearch';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { GroupShelves } from '#/trade/mall/goods/GroupShelves';
import { LibraryCard } from '#/trade/mall/goods/LibraryCard';
import { ADD_GOODS, getCatalogueMode, newProductsPage } from '#/trade/mall/goods/zorvaneProductService';

/** Shows the goods of the mall's library by group. */
function Library() {
  const { data: mode } = useLoad(getCatalogueMode, [], { onError: tellFailure });
  const [groupId, setGroupId] = useState<string>();
  return (
    <Page>
      <GroupShelves
        fetch={(query) => {
          setGroupId(query.group_id);
          return newProductsPage({ ...query, enable: true, delete_flag: false, query_sold_amount: false });
        }}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => <LibraryCard goods={item} mode={mode} />}
      />
      {mode?.oldProduct && may(ADD_GOODS) && (
        <ConfirmFooter
          onPress={() =>
            navigate('zorvane/zorvane-goods-manage2/select-good', { groupId, newProduct1: mode.newProduct1 })
          }
        >
          {$t({ defaultMessage: '添加商品' })}
        </ConfirmFooter>
      )}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-goods-manage2/goods',
  component: Library,
  options: {
    title: $t({ defaultMessage: '商城商品库' }),
    headerRight: () => <HeaderSearch onPress={() => navigate('zorvane/zorvane-goods-manage2/search')} />,
  },
});
