import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { useRequest } from '#/components/hooks/useRequest';
import { SearchBar } from '#/components/list/SearchBar';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { Toast } from '#/components/overlay/Toast';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { FollowedGoods } from '#/screens/vio/my-favorite/FollowedGoods';
import { TemplateGoodsCount } from '#/screens/vio/my-favorite/TemplateGoodsCount';
import { saveOpenTemplate } from '#/screens/vio/my-favorite/template';
import { isSameRecord } from '#/services/documents/changes';
import { filterItemsByKeywords } from '#/services/documents/filterItems';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { dispatch, stateOf, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { myFavoriteSlice } from '#/trade/goods/search/goodsDrafts';

/** Edits the goods of a template. The changes are sent by "保存". */
function TemplateGoods() {
  const lines = useStateOf(myFavoriteSlice, ({ order }) => order.itemFlagDetails);
  const [saved, setSaved] = useState(lines);
  const [text, setText] = useState('');
  const search = useDebounce(setText, 300);
  useKeepChanges(!isSameRecord(lines, saved));
  const { run: save } = useRequest(saveOpenTemplate, {
    onSuccess() {
      setSaved(stateOf(myFavoriteSlice).order.itemFlagDetails);
      Toast.success($t({ defaultMessage: '操作成功' }), 2);
    },
  });
  return (
    <Page>
      <SearchBar placeholder={$t({ defaultMessage: '输入商品名称、代码、条码、助记码查询' })} onChange={search} />
      <VirtualList
        data={text ? filterItemsByKeywords(lines, text) : lines}
        initialNumToRender={15}
        keyExtractor={({ itemNum }) => String(itemNum)}
        ListEmptyComponent={<NoData />}
        renderItem={({ item }) => (
          <SwipeRow onRemove={() => dispatch(myFavoriteSlice.actions.removeOrderItem({ itemNum: item.itemNum }))}>
            <FollowedGoods goods={item} />
          </SwipeRow>
        )}
      />
      <ActionFooter
        left={<TemplateGoodsCount />}
        actions={[{ text: $t({ defaultMessage: '保存' }), type: 'warning', onPress: () => void save() }]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'vio/my-favorite/detail',
  component: TemplateGoods,
  options: {
    title: $t({ defaultMessage: '商品明细' }),
    headerRight: () => (
      <HeaderAdd text={$t({ defaultMessage: '添加' })} onPress={() => navigate('vio/my-favorite/goods')} />
    ),
  },
});
